import type { Records } from '../../records.ts';
import type { ExpenseRow } from './expenseRecords.ts';

type Kept = Pick<Records, 'deletedExpenses' | 'invoiceItems' | 'recurringItems'>;

/** Tells a charge that was deleted here and comes back what was billed of it, or of its parts: clients would pay twice. */
export function restoreBilling({ id, company_id, quickbooks_expense_id }: ExpenseRow, records: Kept): void {
  const former = records.deletedExpenses.filter(
    (row) => row.company_id === company_id && row.quickbooks_expense_id === quickbooks_expense_id,
  );
  if (former.length === 0) return;
  const isIts = ({ deleted_expense_id }: { readonly deleted_expense_id?: number | null }) =>
    former.some((row) => row.id === deleted_expense_id);
  const restored = { deleted_expense_id: null };
  records.invoiceItems = records.invoiceItems.map((row) =>
    isIts(row) ? { ...row, ...restored, expense_id: id } : row,
  );
  records.recurringItems = records.recurringItems.map((row) =>
    isIts(row) ? { ...row, ...restored, linked_expense_id: row.linked_expense_id ?? id } : row,
  );
}
