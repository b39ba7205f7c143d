import type { Timer } from '#core/records/timer.ts';
import { dayOf } from './dayOf.ts';

/** One of the last days, with the time that was tracked on it. */
export interface WorkedDay {
  /** "YYYY-MM-DD" */
  readonly date: string;
  readonly isToday: boolean;
  readonly timers: readonly Timer[];
}

/** Sorts timers by their days on the viewer's clock. What is known is newer than the summary that the days came with. */
export function workedDays(
  summary: readonly WorkedDay[],
  known: readonly Timer[],
  isWanted: (timer: Timer) => boolean,
): readonly WorkedDay[] {
  const all = [...summary.flatMap(({ timers }) => timers), ...known];
  const wanted = [...new Map(all.map((timer) => [timer.id, timer])).values()].filter(isWanted);
  return summary.map((day) => ({ ...day, timers: wanted.filter((timer) => dayOf(timer) === day.date) }));
}
