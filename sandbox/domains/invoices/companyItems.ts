import { clientOfExpense } from '#core/lib/clientOfExpense.ts';
import type { Call } from '../../call.ts';
import { invoiceOf } from '../time/fixedTime.ts';
import type { InvoiceItemRow } from './invoiceRecords.ts';

type Reader = Pick<Call, 'records' | 'me'>;

/** What the company bills beside tracked time, on invoices or waiting for one. */
export function companyItems({ records, me }: Reader): InvoiceItemRow[] {
  const projects = new Set(
    records.projects.filter((row) => row.owner_company_id === me.company_id).map(({ id }) => id),
  );
  const expenses = new Set(records.expenses.filter((row) => row.company_id === me.company_id).map(({ id }) => id));
  return records.invoiceItems.filter(({ project_id, expense_id }) =>
    project_id === null ? expense_id !== null && expenses.has(expense_id) : projects.has(project_id),
  );
}

/** Those that no invoice bills. A voided one bills nothing. */
export function waitingItems(reader: Reader): InvoiceItemRow[] {
  return companyItems(reader).filter((row) => !invoiceOf(row, reader));
}

type Placed = Pick<InvoiceItemRow, 'project_id' | 'expense_id'> & Partial<InvoiceItemRow>;

/** The project of an item: until an invoice bills it that of its expense, which may have been moved since an earlier one did. */
export function projectOfItem(item: Placed, reader: Reader): string | null {
  const { projects, expenses } = reader.records;
  const { project_id, expense_id, recurring_item_id, invoice_id = null } = item;
  const expense = expense_id === null ? undefined : expenses.find(({ id }) => id === expense_id);
  if (!expense || invoiceOf({ invoice_id }, reader)) return project_id;
  const { project_id: own, client_id } = expense;
  if (recurring_item_id) return own ?? project_id; // a recurring item's charge always has one
  const isForOther = client_id !== null && projects.find(({ id }) => id === project_id)?.client_id !== client_id;
  return own ?? (isForOther ? null : project_id);
}

/** Whose an item is: its project's client. Without one, it is who was billed for it, else who pays for its expense. */
export function clientOfItem(item: Placed, reader: Reader): string | null {
  const { projects, expenses } = reader.records;
  const { expense_id, invoice_id = null } = item;
  const project_id = projectOfItem(item, reader);
  const client =
    projects.find(({ id }) => id === project_id)?.client_id ?? invoiceOf({ invoice_id }, reader)?.client_id;
  const expense = client ? undefined : expenses.find(({ id }) => id === expense_id);
  return client ?? (expense ? clientOfExpense(expense, projects) : null);
}
