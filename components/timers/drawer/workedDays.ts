import type { Timer } from '#core/records/timer.ts';
import { dayOf } from '../dayOf.ts';

export interface Day {
  /** "YYYY-MM-DD" */
  readonly date: string;
  readonly isToday: boolean;
}

/** A day with the time that was tracked on it. */
export interface WorkedDay extends Day {
  readonly timers: readonly Timer[];
}

/** Sorts timers by their days on the viewer's clock. */
export function workedDays(days: readonly Day[], timers: readonly Timer[]): readonly WorkedDay[] {
  return days.map(({ date, isToday }) => ({ date, isToday, timers: timers.filter((timer) => dayOf(timer) === date) }));
}
