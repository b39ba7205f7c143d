import { subtotal } from '#core/lib/invoices/invoiceTotal.ts';
import type { InvoiceLine, InvoiceNumber } from '#core/records/invoice.ts';
import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import type { TimerRow } from '../time/timerRecords.ts';
import { timerTerms, toHours } from '../time/timerTerms.ts';
import type { InvoiceItemRow } from './invoiceRecords.ts';

type Line = InvoiceLine & {
  readonly client_rate: number;
  readonly invoice_time_rounded: number;
  readonly contract_amount: number | null;
};

/** The lines of an invoice: its timers, oldest first, then what else it bills. */
export function invoiceLines(number: InvoiceNumber, records: Records): Line[] {
  const isOnIt = (row: { readonly invoice_id: InvoiceNumber | null }) => row.invoice_id === number;
  return [
    ...records.timers
      .filter(isOnIt)
      .sort((a, b) => a.report_at.localeCompare(b.report_at))
      .map((row) => timerLine(row, records)),
    ...records.invoiceItems.filter(isOnIt).map((row) => itemLine(row, records)),
  ];
}

/** Lets the total follow the lines, unless somebody has fixed it. */
export function followLines(number: InvoiceNumber, records: Records): void {
  const invoice = records.invoices.find((row) => row.invoice_id === number);
  if (!invoice || invoice.total_locked || invoice.status === 'voided') return;
  change(records.invoices, invoice, { total: subtotal(invoiceLines(number, records)) });
}

function timerLine(row: TimerRow, records: Records): Line {
  const { task, project, client, worker, contract, price, clientRate } = timerTerms(row, records);
  const hours = toHours(row.invoice_duration ?? row.duration);
  return {
    id: row.id,
    project_id: row.project_id,
    projectname: project?.name ?? null,
    client_name: client?.name ?? null,
    report_at: row.report_at,
    notes: row.notes,
    invoice_notes: row.invoice_notes,
    notes_display: row.invoice_notes ?? row.notes,
    task_id: row.task_id,
    task_title: task?.title ?? null,
    task: task ? { title: task.title, status: task.status, fixed_price: task.fixed_price } : null,
    client_rate: row.client_rate ?? clientRate ?? 0,
    time: hours,
    invoice_time_rounded: hours,
    invoice_duration: row.invoice_duration,
    duration: row.duration,
    is_billable: row.is_billable,
    user_rate: row.user_rate,
    user: { default_user_rate: worker.default_user_rate },
    contract_id: contract?.id ?? null,
    contract_amount: price?.amount ?? null,
    contract_type: contract?.type ?? null,
    contract_name: contract?.name ?? null,
  };
}

/** Billed like one hour that nobody worked. */
function itemLine(row: InvoiceItemRow, records: Records): Line {
  const project = records.projects.find(({ id }) => id === row.project_id);
  return {
    id: row.id,
    project_id: row.project_id,
    projectname: project?.name ?? null,
    client_name: records.clients.find(({ id }) => id === project?.client_id)?.name ?? null,
    report_at: `${row.date} 12:00:00`,
    notes: null,
    invoice_notes: row.description,
    notes_display: row.description,
    task_id: null,
    task_title: null,
    task: null,
    client_rate: row.amount,
    time: 1,
    invoice_time_rounded: 1,
    invoice_duration: null,
    duration: 0,
    is_billable: true,
    user_rate: null,
    user: null,
    contract_id: null,
    contract_amount: null,
    contract_type: null,
    contract_name: null,
  };
}
