/*
 * Gathers the timers, items and contract prices that carry an invoice's number and turns them into
 * one list of lines of the same shape. The prices are summed by contract first, because timer
 * lines and contract lines both read their amount from that map. Timer lines are built next, since
 * the contracts they stand under decide which contracts still need a line of their own. An invoice
 * with stored former lines skips all this and returns those.
 */
import type { InvoiceLine, InvoiceNumber } from '#core/records/invoice.ts';
import type { Records } from '../../records.ts';
import { instantOn } from '../../zones.ts';
import { hasOwnPrice } from '../contracts/hasOwnPrice.ts';
import { moneyZoneOf } from '../money/moneyPeriod.ts';
import type { TaskRow } from '../tasks/taskRecords.ts';
import type { TimerRow } from '../time/timerRecords.ts';
import { timerTerms, toHours } from '../time/timerTerms.ts';
import type { BilledContractRow, InvoiceItemRow, InvoiceRow } from './invoiceRecords.ts';
import { isCovered } from './isCovered.ts';
import { FIRST_CONTRACT_LINE } from './lineIds.ts';

/**
 * Every builder below must settle on a number for the rate; 0 stands for time or a price that
 * isn't charged by the hour here.
 */
type Line = InvoiceLine & { readonly client_rate: number };

/** Dollars by the contract that they are the price of. */
type Prices = ReadonlyMap<number, number>;

/** The lines of an invoice: its timers, oldest first, then what else it bills. */
export function invoiceLines(number: InvoiceNumber, records: Records): readonly InvoiceLine[] {
  const invoice = records.invoices.find((row) => row.invoice_id === number)!;
  if (invoice.former_lines) return invoice.former_lines;
  const zone = moneyZoneOf(invoice.from_company_id, records);
  const isOnIt = (row: { readonly invoice_id: InvoiceNumber | null }) => row.invoice_id === number;
  const contracts = records.billedContracts.filter(isOnIt);
  const prices = new Map<number, number>();
  // A contract can have several rows on one invoice, such as two months of a retainer: 500 and 500
  // become 1000 under one contract id.
  for (const { contract_id, amount } of contracts) prices.set(contract_id, (prices.get(contract_id) ?? 0) + amount);

  // The filter makes a new array, so the sort doesn't reorder the stored timers.
  const timers = records.timers
    .filter(isOnIt)
    .sort((a, b) => a.report_at.localeCompare(b.report_at))
    .map((row) => timerLine(row, prices, records));
  // Timers without a contract add null here, which matches no contract's id.
  const shown = new Set(timers.map((line) => line.contract_id));
  return [
    ...timers,
    ...records.invoiceItems.filter(isOnIt).map((row) => itemLine(row, invoice, zone, records)),
    // A price without time needs a line of its own, or no document would show it.
    ...contracts
      .filter(({ contract_id }, place) => {
        // Only the first row of a contract gets a line, because that line carries the whole sum:
        // with two rows of 500, a second line would show the 1000 twice.
        return !shown.has(contract_id) && contracts.findIndex((row) => row.contract_id === contract_id) === place;
      })
      .map((row) => contractLine(row, invoice, zone, prices, records)),
  ];
}

function timerLine(row: TimerRow, prices: Prices, records: Records): Line {
  const terms = timerTerms(row, records, true);
  const { task, project, client, workerRate, price, clientRate } = terms;
  // A timer that names a contract itself keeps it. Otherwise the contract from its terms counts
  // only if the price is not one of its own.
  const contract = row.contract_id || !hasOwnPrice(price) ? terms.contract : undefined;
  const covered = isCovered(row, terms, records);
  // The price stands on the one invoice that bills it, and covers time on all others.
  const billed = prices.get(contract?.id ?? 0);
  // Covered time costs nothing extra where the contract's price stands elsewhere: a client rate of
  // 80 becomes 0, and the contract amount is 0 too. With a price of 1000 on this invoice, the line
  // keeps the 80 and carries the 1000. A rate stored on the timer itself wins in both cases.
  const isPaid = covered && billed === undefined;
  // The invoiced duration replaces the tracked one whenever it is set, also when it is 0.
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
    ...taskOf(task),
    client_rate: row.client_rate ?? (isPaid ? 0 : (clientRate ?? 0)),
    time: hours,
    invoice_time_rounded: hours,
    invoice_duration: row.invoice_duration,
    duration: row.duration,
    is_billable: row.is_billable,
    user_rate: row.user_rate,
    user: { default_user_rate: workerRate },
    // All lines of a contract whose price is here stand under that: hours from before it began don't.
    contract_id: (covered || billed === undefined ? contract?.id : null) ?? null,
    contract_amount: covered ? (billed ?? 0) : null,
    contract_type: contract ? price!.type : null,
    contract_name: contract?.name ?? null,
  };
}

/**
 * Spread first in the lines below, so that the fields after it can override these defaults. Spread
 * last, it would blank the task of an item and the price of a contract.
 */
const WITHOUT_TIME = {
  notes: null,
  task_id: null,
  task_title: null,
  task: null,
  invoice_duration: null,
  duration: 0,
  is_billable: true,
  user_rate: null,
  user: null,
  contract_id: null,
  contract_amount: null,
  contract_type: null,
  contract_name: null,
} satisfies Partial<InvoiceLine>;

/** Billed like hours that nobody worked. */
function itemLine(row: InvoiceItemRow, { client_id }: InvoiceRow, zone: string, records: Records): Line {
  const task = records.tasks.find(({ id }) => id === row.task_id);
  // An item with a project takes its client from there; only one without a project falls back to
  // the client whose work the invoice bills.
  return {
    ...WITHOUT_TIME,
    ...placeOf(row.project_id, row.project_id ? null : client_id, records),
    id: row.id,
    report_at: instantOn(zone, row.date),
    invoice_notes: row.description,
    notes_display: row.description,
    task_id: row.task_id,
    ...taskOf(task),
    client_rate: row.amount,
    time: row.hours,
    invoice_time_rounded: row.hours,
    is_billable: row.is_billable,
  };
}

/**
 * The price shows in the contract amount alone, so rate and time are 0. A row with a month counts
 * as a retainer whatever type the contract has. The price lookup finds a sum because the map was
 * filled from these same rows.
 */
function contractLine(
  { id, contract_id, month }: BilledContractRow,
  { end_date, date }: InvoiceRow,
  zone: string,
  prices: Prices,
  records: Records,
): Line {
  const contract = records.contracts.find((row) => row.id === contract_id)!;
  return {
    ...WITHOUT_TIME,
    ...placeOf(contract.project_id, contract.client_id, records),
    id: FIRST_CONTRACT_LINE + id,
    report_at: instantOn(zone, end_date ?? date),
    invoice_notes: contract.name,
    notes_display: contract.name,
    client_rate: 0,
    time: 0,
    invoice_time_rounded: 0,
    contract_id,
    contract_amount: prices.get(contract_id)!,
    contract_type: month ? 'retainer' : contract.type,
    contract_name: contract.name,
  };
}

const taskOf = (task: TaskRow | undefined) => ({
  task_title: task?.title ?? null,
  task: task ? { title: task.title, status: task.status, fixed_price: task.fixed_price } : null,
});

/**
 * The project's client comes before the given one, which counts only if no project is found or the
 * project has no client.
 */
function placeOf(projectId: string | null, clientId: string | null, { projects, clients }: Records) {
  const project = projects.find(({ id }) => id === projectId);
  const client = clients.find(({ id }) => id === (project?.client_id ?? clientId));
  return { project_id: projectId, projectname: project?.name ?? null, client_name: client?.name ?? null };
}
