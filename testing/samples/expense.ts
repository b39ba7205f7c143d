import type { Expense } from '#core/records/expense.ts';

/** An expense that came from QuickBooks, and nobody has sorted yet. */
export const sampleExpense = (fields: Partial<Expense> = {}): Expense => ({
  id: 7,
  report_at: '2026-11-25',
  notes: 'Lunch with Tern Coffee',
  bank_description: 'THE SLIPWAY CAFE 0093',
  vendor: 'The Slipway',
  expense: 64.2,
  kind: null,
  quickbooks_category: 'Meals',
  category_id: null,
  category_name: null,
  project_id: null,
  client_id: null,
  quickbooks_expense_id: 'QB-5120',
  parent_expense_id: null,
  is_invoiced: false,
  amortized_amount: 0,
  remaining_amount: 64.2,
  fully_amortized: false,
  ...fields,
});
