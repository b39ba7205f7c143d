import { roundToCents } from '#core/lib/money.ts';
import type { Expense } from '#core/records/expense.ts';
import type { RecurringItem } from '#core/records/invoice.ts';

interface Margin {
  readonly revenue: number;
  readonly cost: number;
  readonly margin: number;
  /** Of the revenue. */
  readonly percent: number;
  readonly look: 'lost' | 'thin' | 'good';
}

/** What is left of a recurring item once its linked cost is paid; "unknown" when that isn't among the expenses. */
export function marginOf(
  { cost: billed, linked_expense_id }: Pick<RecurringItem, 'cost' | 'linked_expense_id'>,
  expenses: readonly Pick<Expense, 'id' | 'expense'>[],
): Margin | 'unknown' | undefined {
  if (!linked_expense_id) return undefined;
  const linked = expenses.find(({ id }) => id === linked_expense_id);
  if (!linked) return 'unknown';
  const revenue = billed ?? 0;
  const cost = linked.expense ?? 0;
  const margin = roundToCents(revenue - cost);
  const share = revenue > 0 ? margin / revenue : 0;
  const isThin = revenue > 0 && share < 0.2;
  return {
    revenue,
    cost,
    margin,
    percent: Math.round(share * 100),
    look: margin < 0 ? 'lost' : isThin ? 'thin' : 'good',
  };
}
