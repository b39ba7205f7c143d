import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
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
  // A voided invoice may be reopened: it stays as it was.
  for (const item of billingOfExpense(row, records).waiting.filter(({ invoice_id }) => !invoice_id)) {
    // A recurring item always has a project, and so have its charges.
    if (project_id || !item.recurring_item_id) change(records.invoiceItems, item, { project_id });
  }
  for (const item of records.recurringItems) {
    if (project_id && item.amortizes_expense_id === row.id) change(records.recurringItems, item, { project_id });
  }
  return changed;
}
