import { createOnce } from '#core/api/createOnce.ts';
import { followServer, momentOf, present, startStopwatch } from '#core/lib/clock.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Timer } from '#core/records/timer.ts';
import { getTimers, startProjectTimer, type TimerStart } from '#core/services/timers.ts';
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

/** Starts a timer. When the answer is lost and somebody presses again, it finds the one that runs already. */
export const startTimerOnce = createOnce(
  async ({ on }: Start) => {
    const sinceRequest = startStopwatch();
    const answer = await startProjectTimer(on);
    // Where the page may not read the header `Date`, only this tells the server's time.
    if (answer.success) followServer(momentOf(answer.timer.created_at), sinceRequest());
    return answer;
  },
  async (unanswered, { on }) => {
    // Without a task, the project tells them apart.
    const isSame = on.task_id ? on.task_id === unanswered.on.task_id : isEqualObject(on, unanswered.on);
    if (!isSame || present() - unanswered.at > TRIES_AGAIN) return undefined;
    const answer = await getTimers();
    if (!answer.success) {
      toastFailure(answer, 'Failed to start timer. Please try again.');
      return answer;
    }
    const timer = answer.timers.find(
      ({ id, status, task_id }) => id > unanswered.latest && status === 'running' && sameId(task_id ?? '', on.task_id),
    );
    return timer && { success: true, timer, timers: answer.timers.filter((other) => other !== timer) };
  },
);
