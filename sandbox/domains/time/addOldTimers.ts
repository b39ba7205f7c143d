/*
 * Fills the records with a long past by copying the stopped timers round after round, each round a
 * week further back. The copies and their history are gathered in lists of their own and join the
 * records at the end.
 */
import { serverTime } from '../../clock.ts';
import { who } from '../../demoIds.ts';
import { nextId } from '../../rows.ts';
import { nextTimerId } from './nextTimerId.ts';
import type { TimerHistoryRow, TimerRecords, TimerRow } from './timerRecords.ts';

/** Milliseconds. */
const WEEK = 7 * 86_400_000;

/** Whatever invoices and payments come to stays as it is. */
const SETTLED = {
  reviewed_by_company_user_id: who.mara,
  invoice_id: null,
  invoiced_at: null,
  invoice_duration: null,
  is_paid: false,
  payment_id: null,
  paid_rate: null,
};

/** Adds timers as if each week before had been like the demo's, until there are so many. 10,000 go back three years. */
export function addOldTimers(records: TimerRecords, count: number): void {
  const { timers, timerHistory } = records;
  const examples = timers.filter((row) => row.status !== 'running');
  // Both numbers are read once and counted on from here, since the copies aren't in the records
  // until the loop is over.
  const firstId = nextTimerId(records);
  const firstEntry = nextId(timerHistory);
  const older: TimerRow[] = [];
  const history: TimerHistoryRow[] = [];
  while (timers.length + older.length < count) {
    const row = examples[older.length % examples.length]!;
    // With 20 examples, copies 0 to 19 lie one week back and copies 20 to 39 two.
    const weeks = Math.floor(older.length / examples.length) + 1;
    const before = (time: string) => serverTime(new Date(Date.parse(`${time}Z`) - weeks * WEEK));
    const [created_at, report_at] = [before(row.created_at), before(row.report_at)];
    const id = firstId + older.length;
    // `SETTLED` comes after the row, so a copy of an invoiced or paid timer adds to no invoice or
    // payment.
    older.push({ ...row, ...SETTLED, id, created_at, report_at, reviewed_at: report_at });
    history.push({
      id: firstEntry + history.length,
      timer_id: id,
      status: 'paused',
      duration: row.duration,
      notes: row.notes,
      updated_at: report_at,
    });
  }
  records.timers = [...older, ...timers];
  records.timerHistory = [...timerHistory, ...history];
}
