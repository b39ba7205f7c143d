import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import { billingOfExpense } from './billingOfExpense.ts';
import type { ExpenseRow } from './expenseRecords.ts';

/** Changes an expense. What waits to bill it goes along to another project, or the former client would pay. */
export function changeExpense(row: ExpenseRow, fields: Partial<ExpenseRow>, records: Records): ExpenseRow {
  const changed = change(records.expenses, row, fields);
  const { project_id } = changed;
  if (!project_id || project_id === row.project_id) return changed;
  for (const item of billingOfExpense(row, records).waiting) {
    if (item.invoice_id === null && item.project_id === row.project_id) {
      change(records.invoiceItems, item, { project_id });
    }
  }
  return changed;
}
