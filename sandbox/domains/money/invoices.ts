/*
 * Turns the timers and items of an invoice into lines of one shape, the lines into charges in
 * cents, and the charges into a total in dollars. Nothing is cached: each call reads the records
 * as they are. followLines is the one step that writes, so it has to run after the timers or items
 * of an invoice have changed.
 */
import { groupBy } from '#core/lib/groupBy.ts';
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
  // The filter makes a new array, so sorting leaves the stored order of the timers alone.
  return [
    ...records.timers
      .filter(isOnIt)
      .sort((a, b) => a.report_at.localeCompare(b.report_at))
      .map((row) => timerLine(row, records)),
    ...records.invoiceItems.filter(isOnIt).map((row) => itemLine(row, records)),
  ];
}

/** What adds up to an invoice, in cents, with the lines that it pays for. */
interface Charge {
  /**
   * Can hold a fraction of a cent: 1.25 hours at 33.333 are 4166.625. Rounding waits for the sum
   * in subtotal, where two such lines make 83.33 and not twice 41.67.
   */
  readonly cents: number;
  readonly lines: readonly Line[];
}

/** Each contract with a price of its own once, all other billable lines by the hour. */
export function chargesFor(lines: readonly Line[]): Charge[] {
  // Lines without a contract share the key 0, which the price lookup below treats as no contract.
  const priced = groupBy(lines, ({ contract_id }) => contract_id ?? 0);
  return [...priced].flatMap(([contractId, ofContract]): Charge[] => {
    // The lines of a contract repeat its price, so one of them is enough: three lines with 1800
    // make a single charge of 180000 cents. Without a price, or with one of 0, the lines are
    // billed by the hour.
    const price = contractId && ofContract.find(({ contract_amount }) => contract_amount)?.contract_amount;
    if (price) return [{ cents: price * 100, lines: ofContract }];
    // Dollars times hundredths of an hour are cents: 1.25 hours at 40 give 40 * 125 = 5000.
    return ofContract
      .filter((line) => line.is_billable)
      .map((line) => ({ cents: line.client_rate * Math.round(line.invoice_time_rounded * 100), lines: [line] }));
  });
}

/** What lines come to in dollars. */
export function subtotal(lines: readonly Line[]): number {
  return Math.round(chargesFor(lines).reduce((sum, { cents }) => sum + cents, 0)) / 100;
}

/** Lets the total follow the lines, unless somebody has fixed it. */
export function followLines(number: InvoiceNumber, records: Records): void {
  const invoice = records.invoices.find((row) => row.invoice_id === number);
  // An unknown number is passed over without an error, and a voided invoice keeps the total it
  // had.
  if (!invoice || invoice.total_locked || invoice.status === 'voided') return;
  change(records.invoices, invoice, { total: subtotal(invoiceLines(number, records)) });
}

function timerLine(row: TimerRow, records: Records): Line {
  const { task, project, client, worker, contract, price, clientRate } = timerTerms(row, records);
  // An invoiced duration of 0 counts as set, so the tracked time doesn't replace it.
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
  // One hour at the item's amount lets chargesFor treat it like a timer: 250 becomes 25000 cents.
  // With no contract it is charged on its own, and the duration of 0 adds no tracked time.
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
