import { useCallback, useEffect, useRef } from 'react';
import type { ServiceResult } from '#core/records/result.ts';
import { reloadIfStale } from './reloadIfStale.ts';

/**
 * Loads the list again if the latest answer wants that, but not before the picker or dialog is closed: it may go with its row,
 * unread.
 */
export function useReloadIfStale(): (answer: ServiceResult<object>) => void {
  const latest = useRef<ServiceResult<object>>(undefined);
  useEffect(() => () => void (latest.current && reloadIfStale(latest.current)), []);
  return useCallback((answer) => void (latest.current = answer), []);
}
