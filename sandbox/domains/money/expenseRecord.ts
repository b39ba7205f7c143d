import { addAmounts, roundToCents } from '#core/lib/money.ts';
import type { Expense } from '#core/records/expense.ts';
import { type Call, found } from '../../call.ts';
import type { Records } from '../../records.ts';
import type { InvoiceItemRow } from '../invoices/invoiceRecords.ts';
import type { ExpenseRow } from './expenseRecords.ts';

/** An expense as answers carry it. */
export function expenseRecord({ company_id: _company, ...row }: ExpenseRow, records: Records): Expense {
  const amortized_amount = addAmounts(itemsOf(row.id, records).map(costOf));
  const remaining_amount = Math.max(0, roundToCents(row.expense - amortized_amount));
  return {
    ...row,
    category_name: records.expenseCategories.find(({ id }) => id === row.category_id)?.name ?? null,
    is_invoiced: itemsOf(row.id, records).some(({ invoice_id }) => invoice_id !== null),
    amortized_amount,
    remaining_amount,
    fully_amortized: amortized_amount > 0 && remaining_amount === 0,
  };
}

/** What pays an expense back, on invoices or waiting for one. */
const itemsOf = (expenseId: number, { invoiceItems }: Pick<Records, 'invoiceItems'>) =>
  invoiceItems.filter(({ expense_id }) => expense_id === expenseId);

/** How much of its expense an item uses up: clients may pay more than it cost. */
export const costOf = ({ paid_amount, amount, hours }: Pick<InvoiceItemRow, 'paid_amount' | 'amount' | 'hours'>) =>
  roundToCents(paid_amount || amount * hours);

/** One of the company's own. */
export function companyExpense(id: unknown, { records, me }: Pick<Call, 'records' | 'me'>): ExpenseRow {
  return found(
    records.expenses.find((row) => row.id === Number(id) && row.company_id === me.company_id),
    'Expense',
  );
}

/** An item pays back what was spent on its own project, or on none. */
export const mayPayBack = ({ project_id }: ExpenseRow, itemProject: string) =>
  !project_id || project_id === itemProject;
