import { useCallback, useEffect, useRef } from 'react';
import type { ServiceResult } from '#core/records/result.ts';
import { useIsOpen } from '#ui/overlay/useIsOpen.ts';
import { reloadIfStale } from './reloadIfStale.ts';

/** `reloadIfStale` for pickers and dialogs. While one is open it waits: the picker would go with its row, unread. */
export function useReloadIfStale(): (answer: ServiceResult<object>) => void {
  const isOpen = useIsOpen();
  const latest = useRef<ServiceResult<object>>(undefined);
  useEffect(() => () => void (latest.current && reloadIfStale(latest.current)), []);
  return useCallback(
    (answer) => {
      if (isOpen()) latest.current = answer;
      else reloadIfStale(answer);
    },
    [isOpen],
  );
}
