import { addAmounts } from '#core/lib/money.ts';
import type { MoneyKind } from '#core/records/amount.ts';
import type { Expense } from '#core/records/expense.ts';

type Billed = Pick<Expense, 'expense' | 'amortized_amount' | 'remaining_amount'>;

/** Of what the billed amount is a part: the cost, unless its client is charged another sum. */
export function billableWhole({ expense, amortized_amount, remaining_amount }: Billed): {
  readonly amount: number;
  readonly kind: MoneyKind;
} {
  const cost = expense ?? 0;
  const charged = remaining_amount ? addAmounts([amortized_amount, remaining_amount]) : cost;
  return charged === cost ? { amount: cost, kind: 'workerRate' } : { amount: charged, kind: 'clientRate' };
}
