import { explained } from '#core/api/explained.ts';
import { groupBy } from '#core/lib/groupBy.ts';
import type { Amount } from '#core/records/amount.ts';
import type { Timer } from '#core/records/timer.ts';
import { adjustClientRate, adjustUserRate } from '#core/services/invoiceTimers.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { offerUndo } from './offerUndo.ts';
import { type LoadAnew, wasDone } from './wasDone.ts';

const SEND = {
  user_rate: (timers: string, rate: Amount) => adjustUserRate({ timers, user_rate: rate }),
  client_rate: (timers: string, rate: Amount) => adjustClientRate({ timers, client_rate: rate }),
} as const;

interface RateChange {
  readonly field: keyof typeof SEND;
  readonly rate: number;
  /** With the rates of their own that they had before, or none. */
  readonly timers: readonly Timer[];
  readonly loadAnew: LoadAnew;
  /** Whether a timer's rate can't be given back any more. */
  readonly isSettled: (now: Timer) => boolean;
  /** The rate that a timer is listed with. */
  readonly listedRate: (timer: Timer) => number | null;
  readonly message: string;
  /** After the change, and after it was undone. */
  readonly onChanged: () => void;
  /** Has the list loaded anew. */
  readonly refresh: () => void;
}

/** Gives timers another rate, and offers to give each its former one back. */
export async function changeRates(change: RateChange): Promise<Refusal | void> {
  const { field, rate, timers, loadAnew, isSettled, listedRate, message, onChanged, refresh } = change;
  const answer = await SEND[field](idsOf(timers), rate);
  if (!answer.success && !(await wasDone(answer, timers, (now) => now[field] === rate, loadAnew))) {
    refresh();
    return explained(answer);
  }
  onChanged();
  offerUndo({
    message,
    timers,
    loadAnew,
    isAsLeft: (now) => now[field] === rate && !isSettled(now),
    isAsBefore: (now, before) => now[field] === listedRate(before),
    restore: (changed) =>
      Array.from(
        groupBy(changed, (timer) => timer[field]),
        ([former, had]) =>
          () =>
            SEND[field](idsOf(had), former ?? ''),
      ),
    failureText: "The former rates couldn't be restored.",
    onUndone: refresh,
  });
}

const idsOf = (timers: readonly Timer[]) => timers.map(({ id }) => id).join();
