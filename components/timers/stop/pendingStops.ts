import type { Timer } from '#core/records/timer.ts';
import { unsentRecords } from '#core/session/unsentRecords.ts';
import { lastStart } from '#core/timers/lastStart.ts';

/** A stop that the server doesn't have yet. */
export interface PendingStop {
  /** What was on the timer when the person stopped it. */
  readonly seconds: number;
  /** What was on it before that run, as the person knew it. None in stops of earlier versions. */
  readonly before?: number;
}

/** `start`: when the run began that it is meant for, in milliseconds since 1970. */
const unsent = unsentRecords<{ readonly stop: PendingStop; readonly start: number }>('stop');

/**
 * Stops that wait for the server's answer. They stay on this machine, so that the next page can end what one that was left
 * has begun.
 */
export const pendingStops = {
  keep: (timer: Timer, stop: PendingStop) => unsent.keep(String(timer.id), { stop, start: lastStart(timer) ?? 0 }, ''),

  /** Leaves alone what was kept for a later run. */
  remove(id: Timer['id'], start: number | undefined): void {
    if (unsent.read(String(id))?.start === (start ?? 0)) unsent.remove(String(id));
  },

  /** None for a timer that was stopped or started again since. */
  of(timer: Timer): PendingStop | undefined {
    const kept = unsent.read(String(timer.id));
    return timer.status === 'running' && kept?.start === lastStart(timer) ? kept?.stop : undefined;
  },

  /** Calls back with each stop that nobody is sending in an open window. */
  takeLeft: (finish: (id: Timer['id'], stop: PendingStop, start: number) => Promise<void>) =>
    unsent.sendLeft((id, { stop, start }) => finish(Number(id), stop, start)),
};
