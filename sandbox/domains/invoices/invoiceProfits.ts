import { groupBy } from '#core/lib/groupBy.ts';
import type { Records } from '../../records.ts';
import { payableOf } from './invoiceRecord.ts';
import type { InvoiceRow } from './invoiceRecords.ts';

/** Gives what tells what an invoice leaves once its workers are paid. */
export function invoiceProfits(records: Records): (row: InvoiceRow) => number {
  const timers = groupBy(records.timers, (timer) => timer.invoice_id);
  return (row) => row.total - (payableOf(row, timers.get(row.invoice_id) ?? [], records) ?? 0);
}
