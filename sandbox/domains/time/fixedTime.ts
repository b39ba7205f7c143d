import { type Call, Refusal } from '../../call.ts';
import type { InvoiceRow } from '../invoices/invoiceRecords.ts';
import type { TimerRow } from './timerRecords.ts';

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
/** Whether what invoices, contracts or pay come to changes along. */
export const changesTotals = (fields: Partial<TimerRow>) => touches([...BILLED, ...PAID], fields);
export const isOpen = (invoice: InvoiceRow) => invoice.status === 'open' && !invoice.is_locked;

/** The invoice that bills a timer. A voided one bills nothing. */
export function invoiceOf(row: Pick<TimerRow, 'invoice_id'>, { records, me }: Reader): InvoiceRow | undefined {
  if (!row.invoice_id) return undefined; // most time of a long list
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

/** Time is corrected until it has gone out on an invoice or been paid; notes can always be written. */
export function refuseFixed(row: TimerRow, fields: Partial<TimerRow>, reader: Reader): void {
  const invoice = invoiceOf(row, reader);
  if (invoice && !isOpen(invoice) && touches(BILLED, fields)) {
    throw new Refusal(409, `This timer is on invoice ${invoice.invoice_id}, which is no longer open.`);
  }
  if (row.is_paid && touches(PAID, fields)) {
    const way = reader.me.user_role === 'admin' ? 'Mark it unpaid to correct it.' : 'Ask an owner to mark it unpaid.';
    throw new Refusal(409, `This timer has been paid. ${way}`);
  }
}
