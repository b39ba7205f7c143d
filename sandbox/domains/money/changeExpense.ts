import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import type { InvoiceItemRow } from '../invoices/invoiceRecords.ts';
import { billingOfExpense } from './billingOfExpense.ts';
import type { ExpenseRow } from './expenseRecords.ts';

/**
 * Changes an expense. What waits to bill it, and what bills it again and again, goes along to another project, or the
 * former client would pay.
 */
export function changeExpense(row: ExpenseRow, fields: Partial<ExpenseRow>, records: Records): ExpenseRow {
  const changed = change(records.expenses, row, fields);
  const { project_id } = changed;
  if (project_id === row.project_id) return changed;
  // Once an expense has no project again, what bills it goes back to the one that it was written for.
  const ownProject = (item: Pick<InvoiceItemRow, 'project_id' | 'own_project_id'>) =>
    row.project_id ? item.own_project_id : item.project_id;
  for (const item of records.recurringItems) {
    if (item.amortizes_expense_id !== row.id) continue;
    const own_project_id = ownProject(item);
    const place = project_id ?? own_project_id ?? item.project_id; // it always has one
    change(records.recurringItems, item, { project_id: place, own_project_id });
  }
  // A voided invoice may be reopened: it stays as it was.
  for (const item of billingOfExpense(row, records).waiting.filter(({ invoice_id }) => !invoice_id)) {
    const recurring = records.recurringItems.find(({ id }) => id === item.recurring_item_id);
    const own_project_id = ownProject(item);
    const place = project_id ?? own_project_id ?? recurring?.project_id ?? null;
    change(records.invoiceItems, item, { project_id: place, own_project_id });
  }
  return changed;
}
