import type { Timer } from '#core/records/timer.ts';

type Paid = Pick<Timer, 'duration' | 'user_rate'>;

/** Cents with their fractions, from hours rounded to hundredths. */
function exactCents({ duration, user_rate }: Paid): number {
  return (user_rate ?? 0) * Math.round((duration || 0) / 36);
}

/** Half a cent goes up, also where a product or a sum comes out a hair below it. */
function toDollars(cents: number): number {
  return Math.round(Number(cents.toFixed(6))) / 100;
}

/** What a timer earned, to the cent. */
export function earnedBy(timer: Paid): number {
  return toDollars(exactCents(timer));
}

/** Seconds and dollars of all; cents are rounded once, so the sum of the timers' own amounts can differ from it. */
export function totalsOf(timers: readonly Paid[]): { readonly seconds: number; readonly earned: number } {
  return {
    seconds: timers.reduce((sum, { duration }) => sum + (duration || 0), 0),
    earned: toDollars(timers.reduce((sum, timer) => sum + exactCents(timer), 0)),
  };
}
