import { useCallback, useContext } from 'react';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useTimerActions } from '../useTimerActions.ts';

const ON_NOTHING = { client_id: '', project_id: '', report_at: '', task_id: '', is_billable: 1 } as const;

/** Starts a timer that its card is filled in on later. Whoever asks, one start at a time runs. */
export function useNewTimer(): () => Promise<void> {
  const store = useContext(StoreContext)!;
  const { start } = useTimerActions();
  return useCallback(async () => {
    if (store.now().isTimerStarting) return;
    store.setItem('isTimerStarting', true);
    try {
      await start(ON_NOTHING);
    } finally {
      store.setItem('isTimerStarting', false);
    }
  }, [store, start]);
}
