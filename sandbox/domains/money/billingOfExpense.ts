import { addAmounts, roundToCents } from '#core/lib/money.ts';
import type { Records } from '../../records.ts';
import type { InvoiceItemRow } from '../invoices/invoiceRecords.ts';
import type { ExpenseRow } from './expenseRecords.ts';

type Items = Pick<Records, 'invoiceItems' | 'invoices'>;

interface ExpenseBilling {
  /** What stands on invoices. */
  readonly billed: readonly InvoiceItemRow[];
  /** What waits for one, also because its own was voided. */
  readonly waiting: readonly InvoiceItemRow[];
  /** Dollars that are on neither. */
  readonly unclaimed: number;
}

/** What became of an expense. */
export function billingOfExpense(
  { id, expense, invoice_amount = expense }: ExpenseRow,
  records: Items,
): ExpenseBilling {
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
