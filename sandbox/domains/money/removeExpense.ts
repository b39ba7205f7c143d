import { roundToCents } from '#core/lib/money.ts';
import type { Records } from '../../records.ts';
import type { InvoiceItemRow } from '../invoices/invoiceRecords.ts';
import { costOf } from './billingOfExpense.ts';
import { dropWaitingLines } from './dropWaitingLines.ts';
import type { ExpenseRow } from './expenseRecords.ts';

/**
 * Deletes an expense. What was billed of it stays billed, and what waits as its line goes along. The recurring items that
 * pay it back end. With the last part of a split one, that goes as well.
 */
export function removeExpense(expense: ExpenseRow, records: Records): void {
  dropWaitingLines(expense, records);
  const gone = withEmptiedWholes(expense, records);
  const isGone = (id: number | null) => gone.some((row) => row.id === id);
  const deleted_expense_id = firstWhole(expense, records).id;

  records.expenses = records.expenses.filter(({ id }) => !isGone(id));
  const kept = gone.map(({ id, company_id, quickbooks_expense_id }) => ({ id, company_id, quickbooks_expense_id }));
  records.deletedExpenses = [...records.deletedExpenses, ...kept];
  records.invoiceItems = records.invoiceItems.map((row) =>
    isGone(row.expense_id) ? { ...row, ...portionOfWhole(row, expense), expense_id: null, deleted_expense_id } : row,
  );
  records.recurringItems = records.recurringItems.map((row) => ({
    ...row,
    is_deleted: row.is_deleted || isGone(row.amortizes_expense_id),
    ...(isGone(row.linked_expense_id) && { linked_expense_id: null, deleted_expense_id }),
  }));
}

/** What it bills of a part counts against the cost of the whole, which may come back. */
const portionOfWhole = (item: InvoiceItemRow, part: ExpenseRow) =>
  item.paid_amount ? {} : { portion: roundToCents(costOf(item, part)) };

type Expenses = Pick<Records, 'expenses'>;

const parentOf = ({ parent_expense_id }: ExpenseRow, { expenses }: Expenses) =>
  expenses.find(({ id }) => id === parent_expense_id);

/** An expense with those that it is the last part of: a part may have been split again. */
function withEmptiedWholes(expense: ExpenseRow, records: Expenses): ExpenseRow[] {
  const whole = parentOf(expense, records);
  const hasOtherParts = records.expenses.some((row) => row.parent_expense_id === whole?.id && row.id !== expense.id);
  return !whole || hasOtherParts ? [expense] : [expense, ...withEmptiedWholes(whole, records)];
}

/** What an expense was split from at first, else itself. */
function firstWhole(expense: ExpenseRow, records: Expenses): ExpenseRow {
  const whole = parentOf(expense, records);
  return whole ? firstWhole(whole, records) : expense;
}
