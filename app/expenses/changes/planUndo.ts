import { groupBy } from '#core/lib/groupBy.ts';
import type { Expense } from '#core/records/expense.ts';
import type { ExpenseChanges } from '#core/services/expenses.ts';
import { choiceOf } from './categoryChoice.ts';
import { isSortedAs, type Sorting } from './sorting.ts';

/** An expense as it was before a step, and how that has sorted it. */
export interface SortedExpense {
  readonly before: Expense;
  readonly sorting: Sorting;
}

interface UndoPlan {
  /** Expenses that get back the same. */
  readonly parts: readonly {
    readonly expenses: readonly Expense[];
    readonly changes: ExpenseChanges;
    readonly sorting: Sorting;
  }[];
  /** How many stay as they are: somebody has sorted them anew, split or deleted them. */
  readonly changedSince: number;
}

/** How a step is taken back: each expense gets what it had, and nothing is lost that was changed since. */
export function planUndo(steps: readonly SortedExpense[], newest: ReadonlyMap<Expense['id'], Expense>): UndoPlan {
  const asLeft = steps.filter(({ before, sorting }) => {
    const now = newest.get(before.id);
    return now !== undefined && isSortedAs(now, sorting);
  });
  const former = asLeft.map(({ before, sorting }) => ({
    expense: newest.get(before.id)!,
    sorting: Object.fromEntries(Object.keys(sorting).map((name) => [name, before[name as keyof Sorting]])) as Sorting,
  }));
  return {
    parts: [...groupBy(former, ({ sorting }) => JSON.stringify(sorting)).values()].map((rows) => ({
      expenses: rows.map(({ expense }) => expense),
      changes: changesTo(rows[0]!.sorting),
      sorting: rows[0]!.sorting,
    })),
    changedSince: steps.length - asLeft.length,
  };
}

/** What is sent for it. An empty value takes away what the expense has. */
function changesTo({ kind, project_id, client_id, category_id, category_name = null }: Sorting): ExpenseChanges {
  return {
    ...(kind !== undefined && { kind: kind ?? '' }),
    ...(project_id !== undefined && { project_id: project_id ?? '' }),
    ...(client_id !== undefined && { client_id: client_id ?? '' }),
    ...(category_id !== undefined && { category_id: choiceOf({ category_id, category_name }) }),
  };
}
