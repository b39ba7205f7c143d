import { type Call, Refusal } from '../call.ts';
import type { InvoiceRow } from '../demo/invoices.ts';
import type { TimerRow } from '../demo/timers.ts';

type Reader = Pick<Call, 'records' | 'me'>;
type Field = keyof TimerRow;

/** What an invoice says or counts of a timer. */
const BILLED: readonly Field[] = [
  'duration',
  'invoice_duration',
  'report_at',
  'task_id',
  'project_id',
  'client_id',
  'company_user_id',
  'contract_id',
  'client_rate',
  'is_billable',
  'invoice_notes',
  'invoice_id',
  'invoiced_at',
];
/** What a worker's pay follows from. */
const PAID: readonly Field[] = ['duration', 'company_user_id', 'user_rate'];

const touches = (fixed: readonly Field[], fields: Partial<TimerRow>) => fixed.some((field) => field in fields);
export const changesInvoice = (fields: Partial<TimerRow>) => touches(BILLED, fields);
export const isOpen = (invoice: InvoiceRow) => invoice.status === 'open' && !invoice.is_locked;

/** The invoice that bills a timer. A voided one bills nothing. */
export function invoiceOf(row: Pick<TimerRow, 'invoice_id'>, { records, me }: Reader): InvoiceRow | undefined {
  return records.invoices.find(
    (invoice) =>
      invoice.invoice_id === row.invoice_id && invoice.from_company_id === me.company_id && invoice.status !== 'voided',
  );
}

/** Why a timer's time is settled: nobody adds to it or deletes it any more. */
export function whyFixed(row: TimerRow, reader: Reader): string | undefined {
  const invoice = invoiceOf(row, reader);
  if (invoice) return `This timer is on invoice ${invoice.invoice_id}.`;
  if (row.is_paid) return 'This timer has been paid.';
  return row.reviewed_at ? 'This timer has been reviewed.' : undefined;
}

/** Notes can always be written. Owners correct reviewed time and open invoices, but not what has gone out or been paid. */
export function refuseFixed(row: TimerRow, fields: Partial<TimerRow>, reader: Reader): void {
  const refuse = (message: string) => {
    throw new Refusal(409, message);
  };
  if (reader.me.user_role !== 'admin') {
    const reason = whyFixed(row, reader);
    if (reason && touches([...BILLED, ...PAID], fields)) refuse(`${reason} Only an owner can still correct it.`);
    return;
  }
  const invoice = invoiceOf(row, reader);
  if (invoice && !isOpen(invoice) && touches(BILLED, fields)) {
    refuse(`This timer is on invoice ${invoice.invoice_id}, which is no longer open. Correct it there.`);
  }
  if (row.is_paid && touches(PAID, fields)) refuse('This timer has been paid. Mark it unpaid to correct it.');
}
