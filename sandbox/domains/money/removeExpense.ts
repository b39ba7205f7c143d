import type { Records } from '../../records.ts';
import { dropWaitingLines } from './dropWaitingLines.ts';
import type { ExpenseRow } from './expenseRecords.ts';

/**
 * Deletes an expense. What was billed of it stays billed, and what waits as its line goes along. The recurring items that
 * pay it back end. With the last part of a split one, that goes as well.
 */
export function removeExpense(expense: ExpenseRow, records: Records): void {
  dropWaitingLines(expense, records);
  const { parent_expense_id } = expense;
  const hasOtherParts = records.expenses.some(
    (row) => row.parent_expense_id === parent_expense_id && row.id !== expense.id,
  );
  const whole = hasOtherParts ? undefined : records.expenses.find(({ id }) => id === parent_expense_id);
  const gone = [expense, ...(whole ? [whole] : [])];
  const isGone = (id: number | null) => gone.some((row) => row.id === id);

  records.expenses = records.expenses.filter(({ id }) => !isGone(id));
  const kept = gone.map(({ id, company_id, quickbooks_expense_id }) => ({ id, company_id, quickbooks_expense_id }));
  records.deletedExpenses = [...records.deletedExpenses, ...kept];
  records.invoiceItems = records.invoiceItems.map((row) =>
    isGone(row.expense_id) ? { ...row, expense_id: null } : row,
  );
  records.recurringItems = records.recurringItems.map((row) => ({
    ...row,
    is_deleted: row.is_deleted || isGone(row.amortizes_expense_id),
    linked_expense_id: isGone(row.linked_expense_id) ? null : row.linked_expense_id,
  }));
}
