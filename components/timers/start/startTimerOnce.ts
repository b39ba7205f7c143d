import { createOnce } from '#core/api/createOnce.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { notifyOfFailure } from '#core/api/notifyOfFailure.ts';
import { followServer, momentOf, present, startStopwatch } from '#core/lib/clock.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { Timer } from '#core/records/timer.ts';
import { type ChangedTimers, getTimers, startProjectTimer, type TimerStart } from '#core/services/timers.ts';
import { NOT_STARTED } from '#core/timers/failureWords.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

interface Start {
  readonly on: TimerStart;
  /** The latest timer that was known before. */
  readonly latest: Timer['id'];
  /** When it was asked for, in milliseconds since 1970. */
  readonly at: number;
}

/** Milliseconds. Who presses later than that wants another timer. */
const TRIES_AGAIN = 5 * 60_000;

/**
 * Starts a timer. One whose answer was lost is looked for at once, so that its words and branch follow; when even that gets
 * no answer, somebody who presses again finds the one that runs already.
 */
export const startTimerOnce = createOnce(
  async (start: Start) => {
    const sinceRequest = startStopwatch();
    const answer = await startProjectTimer(start.on);
    // Where the page may not read the header `Date`, only this tells the server's time.
    if (answer.success) followServer(momentOf(answer.timer.created_at), sinceRequest());
    else {
      const found = isUnanswered(answer) && (await findStarted(start));
      if (found && found.success) return found;
      notifyOfFailure(answer, { customMessage: NOT_STARTED });
    }
    return answer;
  },
  async (unanswered, { on }) => {
    // Without a task, the project tells them apart.
    const isSame = on.task_id ? on.task_id === unanswered.on.task_id : isEqualObject(on, unanswered.on);
    if (!isSame || present() - unanswered.at > TRIES_AGAIN) return undefined;
    const found = await findStarted(unanswered);
    if (found && !found.success) toastFailure(found, NOT_STARTED);
    return found;
  },
);

/** The timer that a start without an answer has begun all the same. */
async function findStarted({ on, latest }: Start): Promise<ServiceResult<ChangedTimers> | undefined> {
  const answer = await getTimers();
  if (!answer.success) return answer;
  const timer = answer.timers.find(
    ({ id, status, task_id }) => id > latest && status === 'running' && sameId(task_id ?? '', on.task_id),
  );
  return timer && { success: true, timer, timers: answer.timers.filter((other) => other !== timer) };
}
