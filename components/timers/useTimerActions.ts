import { useMemo } from 'react';
import { present } from '#core/lib/clock.ts';
import { inTurn } from '#core/lib/inTurn.ts';
import { getTimerNotes } from '#core/lib/names.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
import type { Timer } from '#core/records/timer.ts';
import {
  bumpTimerDuration,
  type ChangedTimers,
  type EditedTimer,
  restartTimer,
  saveTimer,
  stopTimer,
  type TimerStart,
} from '#core/services/timers.ts';
import { upsert } from '#core/store/lists.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { latestTimerId } from './latestTimerId.ts';
import { startTimerOnce } from './start/startTimerOnce.ts';

/** What to save on a timer. A function gets the timer as it stands when the request is sent. */
export type TimerChanges = Partial<EditedTimer> | ((timer: Timer) => Partial<EditedTimer>);

/** What a toast says of a failure without a reason; or a function of a form, which shows the failure by itself. */
export type OnFailure = string | ((answer: ServiceFailure) => void);

export type OnStopFailure = (answer: ServiceFailure) => void;

/**
 * Starts, resumes, stops and corrects timers and takes the answers over into the store. Each resolves to the timer as it
 * is now, or to nothing after a failure, of which the person has been told. The requests follow one another, also those
 * for different timers, since a start pauses the others: none brings back what the last one changed. What has to be asked
 * before (a used-up budget, say) is the caller's.
 */
export function useTimerActions() {
  const { setItemFn, getCurrentContext } = useAppContext();
  return useMemo(() => {
    const takeOver = (answer: ServiceResult<ChangedTimers>): Timer | undefined => {
      if (!answer.success) return undefined;
      setItemFn('timers', (timers) => withAnswer(timers, answer));
      return answer.timer;
    };

    /** Sends the timer as the store has it by then, with the changes laid over it. The next request finds the answer there. */
    const send = (
      timer: Timer,
      changes: TimerChanges,
      request: (timer: EditedTimer) => Promise<ServiceResult<ChangedTimers>>,
    ) =>
      inTurn('timers', async () => {
        const stored = (await getCurrentContext('timers')).find(({ id }) => sameId(id, timer.id)) ?? timer;
        const changed = typeof changes === 'function' ? changes(stored) : changes;
        const saved = takeOver(await request({ ...stored, ...changed }));
        if (stored.reviewed_at && saved && !saved.reviewed_at)
          toastSuccess('Saved. This time waits for a review again.');
        return saved;
      });

    const reportFailure = <Answer extends ServiceResult<object>>(
      answer: Answer,
      onFailure: OnFailure = "Couldn't save the timer.",
    ) => {
      if (!answer.success) {
        if (typeof onFailure === 'string') toastFailure(answer, onFailure);
        else onFailure(answer);
      }
      return answer;
    };

    return {
      start: (on: TimerStart) =>
        inTurn('timers', async () => {
          const latest = latestTimerId(await getCurrentContext('timers'));
          return takeOver((await startTimerOnce({ on, latest, at: present() })).answer);
        }),
      /** Records work that is done already, by a request of its form's own. */
      add: async (record: () => Promise<ServiceResult<ChangedTimers>>, onFailure?: OnFailure) =>
        takeOver(reportFailure(await record(), onFailure)),
      resume: (timer: Timer, changes: TimerChanges = {}) => send(timer, changes, restartTimer),
      /** Who gives `onFailure` tells the person by themselves. */
      stop: (timer: Timer, changes: TimerChanges = {}, onFailure?: OnStopFailure) =>
        send(timer, changes, async (edited) => {
          const stopped = { ...edited, notes: getTimerNotes(edited.notes) };
          if (!onFailure) return stopTimer(stopped);
          const answer = await stopTimer(stopped, { noAutoError: true });
          if (!answer.success) onFailure(answer);
          return answer;
        }),
      save: (timer: Timer, changes: TimerChanges, onFailure?: OnFailure) =>
        send(timer, changes, async (edited) => reportFailure(await saveTimer(edited), onFailure)),
      /** Makes a short timer count for ten minutes. */
      bump: ({ id }: Timer) =>
        inTurn('timers', async () => {
          const answer = reportFailure(await bumpTimerDuration(id));
          return takeOver(answer.success ? { ...answer, timer: answer.timers, timers: [] } : answer);
        }),
    };
  }, [setItemFn, getCurrentContext]);
}

/** A new timer comes first; an event may have brought it before the answer. */
function withAnswer(known: readonly Timer[], { timer, timers = [] }: ChangedTimers): readonly Timer[] {
  const isKnown = known.some(({ id }) => sameId(id, timer.id));
  return [...timers, timer].reduce<readonly Timer[]>(upsert, isKnown ? known : [timer, ...known]);
}
