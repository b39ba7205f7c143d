/*
 * Fills up the payments to workers with one payment for each unpaid timer, oldest first. It stops
 * early when no reviewed timer with pay is left.
 */
import type { Records } from '../../records.ts';
import { change, nextId } from '../../rows.ts';
import { payFor } from './payFor.ts';
import type { WorkerPaymentRow } from './payRecords.ts';

/** Pays the oldest reviewed timers, each by itself, until there are so many payments to workers. */
export function addOldPayments(records: Records, count: number): void {
  const { workerPayments, timers } = records;
  const [example] = workerPayments;
  const unpaid = timers.filter((row) => row.reviewed_at && !row.is_paid && payFor([row], records) > 0);
  const oldest = unpaid.sort((a, b) => (a.report_at < b.report_at ? -1 : 1));
  // With enough payments already, the 0 takes none; a negative end would take timers.
  for (const row of oldest.slice(0, Math.max(0, count - workerPayments.length))) {
    const id = nextId(workerPayments);
    const payment: WorkerPaymentRow = {
      ...example!,
      id,
      company_user_id: row.company_user_id,
      amount: payFor([row], records),
      check_no: `ACH-${id}`,
      payed_at: row.report_at.slice(0, 10),
      created_at: row.report_at,
    };
    // Added at once, so that the next id counts on from it.
    workerPayments.push(payment);
    change(timers, row, { is_paid: true, payment_id: id });
  }
}
