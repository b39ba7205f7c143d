import type { Expense } from '#core/records/expense.ts';

/** What people know an expense by: what somebody wrote, else what the bank or its vendor says, else its day. */
export const nameOfExpense = ({ notes, bank_description, vendor, report_at }: Expense): string =>
  notes?.trim() || bank_description || vendor || `expense of ${report_at.slice(0, 10)}`;
