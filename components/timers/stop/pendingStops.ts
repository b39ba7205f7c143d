import { timeToString } from '#core/lib/durations.ts';
import type { Timer } from '#core/records/timer.ts';
import { holdText, sendLeftText } from '#core/session/textLocks.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { lastStart } from '#core/timers/lastStart.ts';

/** A stop that the server doesn't have yet. */
export interface PendingStop {
  /** What was on the timer when the person stopped it. */
  readonly seconds: number;
  /** The work was surely done on the task's own branch. */
  readonly isOnBranch: boolean;
}

const START = 'stop ';
const placeOf = ({ id }: Pick<Timer, 'id'>) => START + id;

/**
 * Stops that wait for an answer of the person or the server. They stay on this machine, so that the next page can end
 * what one that was left has begun.
 */
export const pendingStops = {
  keep(timer: Timer, { seconds, isOnBranch }: PendingStop): void {
    unsentTexts.keep(placeOf(timer), {
      text: `Stop of ${timer.task_title || 'a timer'} at ${timeToString(seconds, true)}`,
      data: { seconds, isOnBranch, start: lastStart(timer) ?? 0 },
    });
    holdText(placeOf(timer));
  },

  remove: (timer: Pick<Timer, 'id'>) => unsentTexts.remove(placeOf(timer)),

  /** None for a timer that was stopped or started again since. */
  of(timer: Timer): PendingStop | undefined {
    const data = unsentTexts.now().get(placeOf(timer))?.data;
    if (!data || timer.status !== 'running' || data.start !== lastStart(timer)) return undefined;
    return { seconds: Number(data.seconds), isOnBranch: Boolean(data.isOnBranch) };
  },

  /** Calls back with the id of each timer that nobody is stopping in an open window. */
  async takeLeft(finish: (id: Timer['id']) => Promise<void>): Promise<void> {
    await unsentTexts.whenRead();
    for (const place of unsentTexts.now().keys()) {
      if (!place.startsWith(START)) continue;
      void sendLeftText(place, async () => {
        if (unsentTexts.now().has(place)) await finish(Number(place.slice(START.length)));
      });
    }
  },
};
