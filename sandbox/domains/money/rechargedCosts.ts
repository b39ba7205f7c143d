import { groupBy } from '#core/lib/groupBy.ts';
import { addAmounts, shareCents } from '#core/lib/money.ts';
import type { InvoiceNumber } from '#core/records/invoice.ts';
import type { Records } from '../../records.ts';
import type { InvoiceItemRow, InvoiceRow } from '../invoices/invoiceRecords.ts';
import { costOf } from './billingOfExpense.ts';
import type { ExpenseRow } from './expenseRecords.ts';
import { isCost } from './sums/sumCosts.ts';

/** Gives what tells what the company has paid for the costs on an invoice. Who asks for many makes one of it for all. */
export function rechargedCosts(records: Records): (row: Pick<InvoiceRow, 'invoice_id'>) => number {
  const expenses = new Map(records.expenses.filter(isCost).map((row) => [row.id, row]));
  const linked = new Map(records.recurringItems.map((row) => [row.id, row.linked_expense_id]));
  const expenseOf = (item: InvoiceItemRow) =>
    expenses.get(item.expense_id ?? linked.get(item.recurring_item_id ?? 0) ?? 0);

  const costs = new Map<InvoiceNumber | null, number>();
  for (const [expense, items] of groupBy(records.invoiceItems, expenseOf)) {
    const shares = expense ? costShares(expense, items) : items.map(({ paid_amount }) => paid_amount ?? 0);
    for (const [at, { invoice_id }] of items.entries()) {
      costs.set(invoice_id, addAmounts([costs.get(invoice_id) ?? 0, shares[at]!]));
    }
  }
  return ({ invoice_id }) => costs.get(invoice_id) ?? 0;
}

/** What an expense has cost, by the items that bill it: no cent counts twice. */
function costShares(expense: ExpenseRow, items: readonly InvoiceItemRow[]): number[] {
  let left = expense.expense;
  return shareCents(
    items.map((item) => {
      // An ongoing cost that a recurring item charges for belongs to the first of its charges.
      const cost = Math.min(left, item.expense_id === null ? item.paid_amount || left : costOf(item, expense));
      left -= cost;
      return cost;
    }),
  );
}
