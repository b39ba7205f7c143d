import { groupBy } from '#core/lib/groupBy.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { Records } from '../../records.ts';
import { rechargedCosts } from '../money/rechargedCosts.ts';
import { payableOf } from './invoiceRecord.ts';
import type { InvoiceRow } from './invoiceRecords.ts';

/** Gives what tells what an invoice leaves once its workers and the costs that it recharges are paid. */
export function invoiceProfits(records: Records): (row: InvoiceRow) => number {
  const timers = groupBy(records.timers, (timer) => timer.invoice_id);
  const costOf = rechargedCosts(records);
  return (row) =>
    addAmounts([row.total, -costOf(row), -(payableOf(row, timers.get(row.invoice_id) ?? [], records) ?? 0)]);
}
