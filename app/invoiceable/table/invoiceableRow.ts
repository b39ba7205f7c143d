/*
 * Turns grouped timers into the flat list of rows that the table shows, and tells the two kinds of
 * row apart again. Contracts come first, each followed by its timers while it is open, then the
 * hourly timers. Columns, looks and names all rest on isContract.
 */
import { timerName } from '#components/reports/timerName.ts';
import type { Timer } from '#core/records/timer.ts';
import type { RowLook } from '#ui/lists/TableRow.tsx';
import { type ContractGroup, type GroupedTimers, pricedContract } from './groupTimersByContract.ts';

/** A contract above its timers, which are listed while it is open. */
export interface ContractRow {
  readonly id: string;
  readonly group: ContractGroup;
  readonly isOpen: boolean;
}

export type InvoiceableRow = Timer | ContractRow;

/**
 * The prefix keeps contract 3 and timer 3 from sharing a row id.
 */
export const contractRowId = (id: ContractGroup['id']) => `contract ${id}`;

/**
 * Goes by the mere presence of the field, so a timer must never carry one called group.
 */
export const isContract = (row: InvoiceableRow): row is ContractRow => 'group' in row;

/** Whether a contract's amount and all its time are on invoices. */
export const isFullyInvoiced = ({ invoiced_invoice_id, timers }: ContractGroup): boolean =>
  Boolean(invoiced_invoice_id) && timers.every((timer) => timer.invoice_id);

export function listRows(
  { groups, hourly }: GroupedTimers,
  open: ReadonlySet<ContractGroup['id']>,
): readonly InvoiceableRow[] {
  const contracts = groups.flatMap((group): InvoiceableRow[] => {
    // The set holds the contracts' own ids, not the row ids with their prefix.
    const isOpen = open.has(group.id);
    return [{ id: contractRowId(group.id), group, isOpen }, ...(isOpen ? group.timers : [])];
  });
  return [...contracts, ...hourly];
}

export function lookOfRow(row: InvoiceableRow): RowLook | undefined {
  if (isContract(row)) return 'group';
  // Asks the same function that grouped the timers, so a timer looks like a member exactly when it
  // was put under a contract.
  return pricedContract(row) === undefined ? undefined : 'member';
}

export const nameOfRow = (row: InvoiceableRow): string =>
  isContract(row) ? (row.group.name ?? 'contract') : timerName(row);
