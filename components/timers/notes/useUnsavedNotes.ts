import { sameId } from '#core/lib/sameId.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useReconnect } from '#ui/hooks/useReconnect.ts';
import { noteDrafts } from './noteDrafts.ts';
import { useTimerNote } from './useTimerNote.ts';

/** Saves what could not be saved of the timers' notes as soon as the server can be reached again, drawer or not. */
export function useUnsavedNotes(): void {
  const { getItem } = useAppContext();
  const { save } = useTimerNote();
  useReconnect(() => {
    for (const [timerId, draft] of noteDrafts.now()) {
      const timer = draft?.hasFailed && getItem('timers').find(({ id }) => sameId(id, timerId));
      if (timer) void save(timer);
    }
  });
}
