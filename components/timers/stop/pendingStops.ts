import { timeToString } from '#core/lib/durations.ts';
import type { Timer } from '#core/records/timer.ts';
import { unsentRecords } from '#core/session/unsentRecords.ts';
import { lastStart } from '#core/timers/lastStart.ts';

/** A stop that the server doesn't have yet. */
export interface PendingStop {
  /** What was on the timer when the person stopped it. */
  readonly seconds: number;
  /** The work was surely done on the task's own branch. */
  readonly isOnBranch: boolean;
  /** It waits for no answer about changed files. */
  readonly isAtOnce?: true;
}

const unsent = unsentRecords<{ readonly stop: PendingStop; readonly start: number }>('stop');

/**
 * Stops that wait for an answer of the person or the server. They stay on this machine, so that the next page can end
 * what one that was left has begun.
 */
export const pendingStops = {
  keep(timer: Timer, stop: PendingStop): void {
    const words = `Stop of ${timer.task_title || 'a timer'} at ${timeToString(stop.seconds, true)}`;
    unsent.keep(String(timer.id), { stop, start: lastStart(timer) ?? 0 }, words);
  },

  remove: ({ id }: Pick<Timer, 'id'>) => unsent.remove(String(id)),

  /** None for a timer that was stopped or started again since. */
  of(timer: Timer): PendingStop | undefined {
    const kept = unsent.read(String(timer.id));
    return timer.status === 'running' && kept?.start === lastStart(timer) ? kept?.stop : undefined;
  },

  /** Calls back with the id of each timer that nobody is stopping in an open window. */
  takeLeft: (finish: (id: Timer['id']) => Promise<void>) => unsent.sendLeft((id) => finish(Number(id))),
};
