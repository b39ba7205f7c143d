import { roundToCents } from '#core/lib/money.ts';
import type { Records } from '../../records.ts';
import type { InvoiceItemRow } from '../invoices/invoiceRecords.ts';
import type { ExpenseRow } from './expenseRecords.ts';

type Items = Pick<Records, 'invoiceItems' | 'invoices'>;

interface ExpenseBilling {
  /** What stands on invoices. */
  readonly billed: readonly InvoiceItemRow[];
  /** What waits for one, also because its own was voided. */
  readonly waiting: readonly InvoiceItemRow[];
  /** Dollars to charge for what is on neither. */
  readonly unclaimed: number;
  /** What the same has cost. */
  readonly unclaimedCost: number;
}

/** What became of an expense. */
export function billingOfExpense(expense: ExpenseRow, records: Items): ExpenseBilling {
  const { id } = expense; // once, not for each of thousands of items
  const items = records.invoiceItems.filter(({ expense_id }) => expense_id === id);
  const isBilled = ({ invoice_id }: InvoiceItemRow) =>
    invoice_id !== null && records.invoices.some((row) => row.invoice_id === invoice_id && row.status !== 'voided');
  const cost = expense.expense - items.reduce((sum, item) => sum + costOf(item, expense), 0);
  const [unclaimed, unclaimedCost] = [roundToCents(cost * chargeRate(expense)), roundToCents(cost)];
  // Where costs were counted, a charge for less than a cent of them is left by rounding alone.
  const isSpent = unclaimed <= 0 || (unclaimedCost <= 0 && items.some((item) => item.paid_amount));
  return {
    billed: items.filter(isBilled),
    waiting: items.filter((row) => !isBilled(row)),
    unclaimed: isSpent ? 0 : unclaimed,
    unclaimedCost: isSpent ? 0 : unclaimedCost,
  };
}

/** What clients are charged for each dollar of an expense's cost. */
const chargeRate = ({ expense, invoice_amount = expense }: ExpenseRow) => (expense ? invoice_amount / expense : 1);

type Portion = Pick<InvoiceItemRow, 'paid_amount' | 'portion' | 'amount' | 'hours'>;

/**
 * The portion of its expense that was chosen for an item, whatever its price became: dollars of the cost where it has one of
 * its own, else of the charge.
 */
export const portionOf = ({ paid_amount, portion, ...item }: Portion) => paid_amount || (portion ?? chargeOf(item));

/** What that portion has cost, in parts of a cent where clients are charged another sum. */
export const costOf = (item: Portion, expense: ExpenseRow) => item.paid_amount || portionOf(item) / chargeRate(expense);

/** What keeps an item's portion when its price is changed, also while its expense is deleted. */
export const ownPortion = (item: Portion) => (item.paid_amount ? {} : { portion: portionOf(item) });

/** What an item asks of the client. */
export const chargeOf = ({ amount, hours }: Pick<InvoiceItemRow, 'amount' | 'hours'>) => roundToCents(amount * hours);

/** What the client pays for it on its invoice. */
export const billedAmount = (item: InvoiceItemRow) => (item.is_billable ? chargeOf(item) : 0);
