import { useCallback, useEffect, useRef } from 'react';
import type { ServiceResult } from '#core/records/result.ts';
import { reloadIfStale } from '../changes/reloadIfStale.ts';

/** Loads the list again if an answer wants that, but not before the picker is closed: it would go with its row, unread. */
export function useReloadIfStale(): (answer: ServiceResult<object>) => void {
  const latest = useRef<ServiceResult<object>>(undefined);
  useEffect(() => () => void (latest.current && reloadIfStale(latest.current)), []);
  return useCallback((answer) => void (latest.current = answer), []);
}
