import { lineAmount } from '#core/lib/invoices/lineAmount.ts';
import { roundToCents, roundUp } from '#core/lib/money.ts';
import { workerRate } from '#core/lib/workerRate.ts';
import type { Timer } from '#core/records/timer.ts';
import type { GroupedTimers } from './groupTimersByContract.ts';

/** What listed time comes to, in dollars; time of contracts adds to the seconds alone. */
export interface TimerSums {
  readonly count: number;
  readonly seconds: number;
  /** What the client pays by the hour, without what voided invoices had billed. */
  readonly hourly: number;
  /** What isn't billed would have cost. */
  readonly unbilled: number;
  readonly earned: number;
  /** Earned, and not paid yet. */
  readonly unpaid: number;
}

export function sumTimers({ hourly, groups }: GroupedTimers, voidedAmount: number): TimerSums {
  const all = [...hourly, ...groups.flatMap(({ timers }) => timers)];
  const billed = hourly.filter(({ is_billable }) => is_billable);
  const unbilled = hourly.filter(({ is_billable }) => !is_billable);
  const unpaid = hourly.filter(({ is_paid }) => !is_paid);
  return {
    count: all.length,
    seconds: sum(all, ({ duration }) => duration),
    hourly: roundToCents(sum(billed, clientAmount) - voidedAmount),
    unbilled: roundToCents(
      sum(unbilled, ({ client_rate, invoice_time_rounded, time_rounded }) =>
        lineAmount({ client_rate, time: invoice_time_rounded || time_rounded }),
      ),
    ),
    earned: roundToCents(sum(hourly, (timer) => roundUp((timer.invoice_time_rounded ?? 0) * workerRate(timer), 4))),
    unpaid: roundToCents(sum(unpaid, ({ time_rounded, user_rate }) => time_rounded * (user_rate ?? 0))),
  };
}

/** What a timer adds to its invoice, not rounded. */
export const clientAmount = ({ client_rate, invoice_time_rounded }: Timer): number =>
  lineAmount({ client_rate, time: invoice_time_rounded });

const sum = (timers: readonly Timer[], of: (timer: Timer) => number): number =>
  timers.reduce((total, timer) => total + of(timer), 0);
