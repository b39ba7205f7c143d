import type { Records } from '../../records.ts';
import type { InvoiceItemRow } from '../invoices/invoiceRecords.ts';
import { keepFormerLines } from '../invoices/keepFormerLines.ts';
import { billingOfExpense } from './billingOfExpense.ts';
import type { ExpenseRow } from './expenseRecords.ts';

/** Whether somebody has said how a line is billed: with a cost or a month of its own. */
export const isWritten = (row: InvoiceItemRow) => row.paid_amount !== null || row.recurring_item_id !== null;

/** Takes away what was billed of an expense, taken off its invoice and never changed: it stands for the expense alone. */
export function dropWaitingLines(expense: ExpenseRow, records: Records): void {
  const dropped = billingOfExpense(expense, records).waiting.filter((row) => !isWritten(row));
  keepFormerLines(dropped, records);
  records.invoiceItems = records.invoiceItems.filter((row) => !dropped.includes(row));
}
