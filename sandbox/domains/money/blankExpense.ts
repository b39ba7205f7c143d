import type { ExpenseRow } from './expenseRecords.ts';

/** What nobody has said anything about. */
export const BLANK_EXPENSE: Omit<ExpenseRow, 'id' | 'company_id' | 'report_at' | 'expense'> = {
  notes: null,
  bank_description: null,
  vendor: null,
  kind: null,
  quickbooks_category: null,
  category_id: null,
  project_id: null,
  client_id: null,
  quickbooks_expense_id: null,
  parent_expense_id: null,
};
