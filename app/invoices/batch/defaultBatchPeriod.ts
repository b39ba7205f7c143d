/*
 * Works out the first and last day of the calendar month before the current one.
 */
import { now } from '#core/lib/time.ts';

export interface BatchPeriod {
  /** "YYYY-MM-DD", or empty. */
  readonly from: string;
  readonly to: string;
}

/** The last calendar month. */
export function defaultBatchPeriod(): BatchPeriod {
  // From 31 March this lands in February, as a day the shorter month lacks becomes its last.
  const month = now().subtract(1, 'month');
  return { from: month.startOf('month').format('YYYY-MM-DD'), to: month.endOf('month').format('YYYY-MM-DD') };
}
