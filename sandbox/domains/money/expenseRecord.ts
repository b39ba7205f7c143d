import { addAmounts, roundToCents } from '#core/lib/money.ts';
import type { Expense } from '#core/records/expense.ts';
import { type Call, found, Refusal } from '../../call.ts';
import type { Records } from '../../records.ts';
import type { InvoiceItemRow } from '../invoices/invoiceRecords.ts';
import type { ExpenseRow } from './expenseRecords.ts';

type Items = Pick<Records, 'invoiceItems' | 'invoices'>;

/** An expense as answers carry it. Only an invoice bills it: what waits for one is still to be billed. */
export function expenseRecord(row: ExpenseRow, records: Records): Expense {
  const { company_id: _company, invoice_amount: _charge, ...fields } = row;
  const { billed, waiting, unclaimed } = billingOf(row, records);
  const remaining_amount = addAmounts([unclaimed, ...waiting.map(chargeOf)]);
  return {
    ...fields,
    category_name: records.expenseCategories.find(({ id }) => id === row.category_id)?.name ?? null,
    is_invoiced: billed.length > 0,
    amortized_amount: addAmounts(billed.map(billedAmount)),
    remaining_amount,
    fully_amortized: billed.length > 0 && remaining_amount === 0,
  };
}

interface ExpenseBilling {
  /** What stands on invoices. */
  readonly billed: readonly InvoiceItemRow[];
  /** What waits for one, also because its own was voided. */
  readonly waiting: readonly InvoiceItemRow[];
  /** Dollars that are on neither. */
  readonly unclaimed: number;
}

/** What became of an expense. */
export function billingOf({ id, expense, invoice_amount = expense }: ExpenseRow, records: Items): ExpenseBilling {
  const items = records.invoiceItems.filter(({ expense_id }) => expense_id === id);
  const isBilled = ({ invoice_id }: InvoiceItemRow) =>
    invoice_id !== null && records.invoices.some((row) => row.invoice_id === invoice_id && row.status !== 'voided');
  return {
    billed: items.filter(isBilled),
    waiting: items.filter((row) => !isBilled(row)),
    unclaimed: Math.max(0, roundToCents(invoice_amount - addAmounts(items.map(costOf)))),
  };
}

/** How much of its expense an item uses up: clients may pay more than it cost. */
export const costOf = ({ paid_amount, ...item }: Pick<InvoiceItemRow, 'paid_amount' | 'amount' | 'hours'>) =>
  roundToCents(paid_amount || chargeOf(item));

/** What an item asks of the client. */
export const chargeOf = ({ amount, hours }: Pick<InvoiceItemRow, 'amount' | 'hours'>) => roundToCents(amount * hours);

/** What the client pays for it on its invoice. */
export const billedAmount = (item: InvoiceItemRow) => (item.is_billable ? chargeOf(item) : 0);

/** One of the company's own. One that was split is no longer changed or billed itself. */
export function companyExpense(id: unknown, { records, me }: Pick<Call, 'records' | 'me'>): ExpenseRow {
  const row = found(
    records.expenses.find((one) => one.id === Number(id) && one.company_id === me.company_id),
    'Expense',
  );
  if (!records.expenses.some(({ parent_expense_id }) => parent_expense_id === row.id)) return row;
  throw new Refusal(409, 'This expense was split meanwhile. Go on with its parts.');
}

/** An item pays back what was spent on its own project, or on none. */
export const mayPayBack = ({ project_id }: ExpenseRow, itemProject: string) =>
  !project_id || project_id === itemProject;
