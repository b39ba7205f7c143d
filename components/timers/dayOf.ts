import { readInstant } from '#core/lib/time.ts';
import type { Timer } from '#core/records/timer.ts';

type Dated = Pick<Timer, 'report_at'>;

/** Thousands of timers are asked for their day with every change of one of them. */
const days = new WeakMap<Dated, string>();

/** The day that a timer counts for on the viewer's clock, "YYYY-MM-DD"; empty for none. */
export function dayOf(timer: Dated): string {
  let day = days.get(timer);
  if (day === undefined) {
    day = readInstant(timer.report_at)?.format('YYYY-MM-DD') ?? '';
    days.set(timer, day);
  }
  return day;
}
