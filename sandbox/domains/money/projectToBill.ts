import type { Records } from '../../records.ts';
import type { InvoiceItemRow } from '../invoices/invoiceRecords.ts';

/** Where something waits that was billed or deleted before: with its expense, which may have changed clients meanwhile. */
export function projectToBill(item: InvoiceItemRow, { expenses }: Pick<Records, 'expenses'>): string | null {
  const expense = expenses.find(({ id }) => id === item.expense_id);
  if (expense?.project_id) return expense.project_id;
  // A recurring item always has a project, and so have its charges.
  return expense?.client_id && !item.recurring_item_id ? null : item.project_id;
}
