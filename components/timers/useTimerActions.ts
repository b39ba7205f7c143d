import { useMemo } from 'react';
import { notifyOfFailure } from '#core/api/notifyOfFailure.ts';
import { repeatable } from '#core/api/repeatable.ts';
import { present } from '#core/lib/clock.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { inTurn } from '#core/lib/inTurn.ts';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { getTimerNotes } from '#core/lib/names.ts';
import { sameId } from '#core/lib/sameId.ts';
import { withoutStandIns } from '#core/records/record.ts';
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
import { changeRow, upsert } from '#core/store/lists.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { NOT_RESUMED, NOT_STOPPED } from '#core/timers/failureWords.ts';
import { isRunOver } from '#core/timers/isRunOver.ts';
import { newestTimer } from '#core/timers/newestTimer.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { latestTimerId } from './latestTimerId.ts';
import { startTimerOnce } from './start/startTimerOnce.ts';

/** What to save on a timer. A function gets the newest record, and takes into account what has come to it meanwhile. */
export type TimerChanges = Partial<EditedTimer> | ((timer: Timer) => Partial<EditedTimer>);

/** What a toast says of a failure without a reason; or a function of a form, which shows the failure by itself. */
export type OnFailure = string | ((answer: ServiceFailure) => void);

export type OnStopFailure = (answer: ServiceFailure) => void;

/** Has the code there that names forgotten timers: the first page does without it. */
export const loadForgotten = () => loadOnDemand(() => import('./toastForgotten.ts'));

/**
 * Starts, resumes, stops and corrects timers and takes the answers over into the store. Each resolves to the timer as it
 * is now, or to nothing after a failure, of which the person has been told. The requests follow one another, also those
 * for different timers, since a start pauses the others: none brings back what the last one changed. What has to be asked
 * before (a used-up budget, say) is the caller's.
 */
export function useTimerActions() {
  const { setItemFn, getCurrentContext, openView } = useAppContext();
  return useMemo(() => {
    const takeOver = (answer: ServiceResult<ChangedTimers>): Timer | undefined => {
      if (!answer.success) return undefined;
      setItemFn('timers', (timers) => withAnswer(timers, answer));
      return answer.timer;
    };

    /** Sends a start or resume, and names what it has ended of an earlier day. Nobody waits for that. */
    const begin = async (request: () => Promise<ServiceResult<ChangedTimers>>) => {
      const before = await getCurrentContext('timers');
      const answer = await request();
      if (answer.success && (answer.timers?.length || answer.ended_elsewhere?.length)) {
        const edit = (id: Timer['id']) => openView('timer', id, 'standalone', { origin: 'timer' });
        void loadForgotten().then(({ toastForgotten }) => toastForgotten(answer, before, edit));
      }
      return answer;
    };

    /**
     * Lays the changes over the newest record: the request takes the whole timer, and what was billed, corrected or moved
     * since this page has heard of it must stay. `onFailure` is told when there is none.
     */
    const send = (
      timer: Timer,
      changes: TimerChanges,
      request: (edited: EditedTimer, newest: Timer) => Promise<ServiceResult<ChangedTimers>>,
      onFailure: (answer: ServiceFailure) => unknown,
    ) =>
      inTurn('timers', async () => {
        const known = (await getCurrentContext('timers')).find(({ id }) => sameId(id, timer.id));
        const answer = await newestTimer(timer.id);
        if (!answer.success) return void onFailure(answer);
        // The answer may lack what lists have: a timer without its last start, say, would pass for stopped.
        const newest = { ...known, ...withoutStandIns(answer.timer) };
        const { status, restarted_at } = known ?? timer;
        const edited =
          typeof changes === 'function'
            ? { ...newest, ...changes(newest) }
            : // By these two the server knows a page that has missed a start or stop, and keeps the time that came since.
              { ...newest, status, restarted_at, ...changes };
        const saved = takeOver(await request(edited, newest));
        if (newest.reviewed_at && saved && !saved.reviewed_at) {
          toastSuccess('Saved. This time waits for a review again.');
        }
        return saved;
      });

    return {
      start: (on: TimerStart) =>
        inTurn('timers', async () => {
          const latest = latestTimerId(await getCurrentContext('timers'));
          return takeOver(await begin(async () => (await startTimerOnce({ on, latest, at: present() })).answer));
        }),
      /** Records work that is done already, by a request of its form's own. */
      add: async (record: () => Promise<ServiceResult<ChangedTimers>>, onFailure?: OnFailure) =>
        takeOver(reportFailure(await record(), onFailure)),
      resume: (timer: Timer, changes: TimerChanges = {}) =>
        send(
          timer,
          changes,
          (edited, newest) =>
            begin(async () => {
              // Who is told that it failed presses again, and would stop what runs already.
              const answer = await repeatable(() => restartTimer(edited));
              if (answer.success) return answer;
              notResumed(answer);
              // Why it is refused stands in the newest record: by that, the next press starts another timer.
              setItemFn('timers', (timers) => changeRow(timers, newest.id, () => newest));
              return answer;
            }),
          notResumed,
        ),
      /**
       * Ends the run in which the caller has seen the timer. One that has ended by then keeps its time, and gets what was
       * written alone. Who gives `onFailure` tells the person by themselves.
       */
      stop: (timer: Timer, changes: TimerChanges = {}, onFailure?: OnStopFailure) =>
        send(
          timer,
          changes,
          async (edited, newest) => {
            const stopped = { ...edited, notes: getTimerNotes(edited.notes) };
            if (isRunOver(timer, [newest])) {
              if (stopped.notes === getTimerNotes(newest.notes)) return { success: true, timer: newest };
              return reportFailure(await saveTimer({ ...stopped, duration: newest.duration }));
            }
            if (!onFailure) return stopTimer(stopped);
            const answer = await stopTimer(stopped, { noAutoError: true });
            if (!answer.success) onFailure(answer);
            return answer;
          },
          onFailure ?? ((answer) => notifyOfFailure(answer, { customMessage: NOT_STOPPED })),
        ),
      save: (timer: Timer, changes: TimerChanges, onFailure?: OnFailure) =>
        send(
          timer,
          changes,
          async (edited, newest) => {
            // Another window may have saved the same words, and this record could be older than that.
            if (isEqualObject(edited, newest)) return { success: true, timer: newest };
            return reportFailure(await saveTimer(edited), onFailure);
          },
          (answer) => reportFailure(answer, onFailure),
        ),
      /** Makes a short timer count for ten minutes. */
      bump: ({ id }: Timer) =>
        inTurn('timers', async () => {
          const answer = reportFailure(await bumpTimerDuration(id));
          return takeOver(answer.success ? { ...answer, timer: answer.timers, timers: [] } : answer);
        }),
    };
  }, [setItemFn, getCurrentContext, openView]);
}

const notResumed = (answer: ServiceFailure) => notifyOfFailure(answer, { customMessage: NOT_RESUMED });

function reportFailure<Answer extends ServiceResult<object>>(
  answer: Answer,
  onFailure: OnFailure = "Couldn't save the timer.",
): Answer {
  if (!answer.success) {
    if (typeof onFailure === 'string') toastFailure(answer, onFailure);
    else onFailure(answer);
  }
  return answer;
}

/** A new timer comes first; an event may have brought it before the answer. */
function withAnswer(known: readonly Timer[], { timer, timers = [] }: ChangedTimers): readonly Timer[] {
  const isKnown = known.some(({ id }) => sameId(id, timer.id));
  return [...timers, timer].reduce<readonly Timer[]>(upsert, isKnown ? known : [timer, ...known]);
}
