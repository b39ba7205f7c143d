import type { ExpenseRow } from './expenseRecords.ts';

/** What an expense is called on invoices, unless somebody says it otherwise. */
export const lineOfExpense = ({ notes, bank_description, vendor }: ExpenseRow): string =>
  notes || bank_description || vendor || 'Expense';
