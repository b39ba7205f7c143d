import { addAmounts } from '#core/lib/money.ts';
import type { Expense, ExpenseKind } from '#core/records/expense.ts';

/** Profit taken out, and money between the company's own accounts. */
const NO_COST: readonly Expense['kind'][] = ['owner_draw', 'transfer'];

export const isCost = ({ kind }: Pick<Expense, 'kind'>) => !NO_COST.includes(kind);

/** Dollars by kind. What nobody has given a kind is untagged; `real_cost` is what running the business cost. */
type CostsByKind = Readonly<Record<ExpenseKind | 'untagged' | 'real_cost', number>>;

export function sumCosts(rows: readonly Pick<Expense, 'kind' | 'expense'>[]): CostsByKind {
  const sumOf = (counts: (row: Pick<Expense, 'kind'>) => boolean) =>
    addAmounts(rows.filter(counts).map(({ expense }) => expense));
  const of = (kind: Expense['kind']) => sumOf((row) => row.kind === kind);
  return {
    overhead: of('overhead'),
    labor: of('labor'),
    resale: of('resale'),
    pass_through: of('pass_through'),
    owner_draw: of('owner_draw'),
    transfer: of('transfer'),
    untagged: sumOf(({ kind }) => !kind),
    real_cost: sumOf(isCost),
  };
}
