/*
 * Decides whether a change to a timer undoes its review, by comparing the values that matter
 * before and after, and returns only the fields to add to that change.
 */
import type { Call } from '../../call.ts';
import { dayIn } from '../../zones.ts';
import { moneyZone } from '../money/moneyPeriod.ts';
import type { TimerRow } from './timerRecords.ts';
import { timerTerms } from './timerTerms.ts';

export const UNREVIEWED = { reviewed_at: null, reviewed_by_company_user_id: null } satisfies Partial<TimerRow>;

/** What becomes of a timer's review. Once anybody but an owner changes what was reviewed, it waits for another one. */
export function reviewAfter(
  row: TimerRow,
  fields: Partial<TimerRow>,
  reader: Pick<Call, 'records' | 'me'>,
): Partial<TimerRow> {
  if (!row.reviewed_at || reader.me.user_role === 'admin') return {};
  const zone = moneyZone(reader);
  // Compares what takes effect, not what is stored: setting invoice_duration to the same 3600 as
  // the duration, or moving the timer within its day, keeps the review.
  const reviewed = (timer: TimerRow) => [
    timer.duration,
    timer.invoice_duration ?? timer.duration,
    dayIn(zone, timer.report_at),
    timer.client_id,
    timer.project_id,
    timer.task_id,
    timer.user_rate ?? timerTerms(timer, reader.records).workerRate,
    timer.company_user_id,
  ];
  const before = reviewed(row);
  return reviewed({ ...row, ...fields }).every((value, place) => value === before[place]) ? {} : UNREVIEWED;
}
