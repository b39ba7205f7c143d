import type { MoneyKind } from '#core/records/amount.ts';
import type { ExpenseKind } from '#core/records/expense.ts';

/** What an expense tells those who look at the screen: a draw is the owner's profit, all else a cost. */
export const moneyKindOf = (kind: ExpenseKind | null | undefined): MoneyKind =>
  kind === 'owner_draw' ? 'profit' : 'workerRate';
