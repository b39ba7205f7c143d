import { changeMany, type Refusals } from '#core/api/changeMany.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { expenseEdits } from '#core/expenses/expenseEdits.ts';
import { reloadExpenses, takeExpenses } from '#core/expenses/expenseLists.ts';
import type { Expense } from '#core/records/expense.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { loadNewest } from './loadNewest.ts';
import { isStale } from './reloadIfStale.ts';
import { isSortedAs, type Sorting } from './sorting.ts';

type ExpenseId = Expense['id'];
type Sent = ServiceResult<{ readonly updated?: number | null }>;

export interface ManyExpenses {
  readonly expenses: readonly Expense[];
  /** What each of them will hold. */
  readonly sortingOf: (expense: Expense) => Sorting;
  readonly send: (ids: readonly ExpenseId[]) => Promise<Sent>;
}

interface ChangedExpenses {
  /** How many the server says to have changed. */
  readonly updated: number;
  readonly refusals: Refusals<ExpenseId>;
}

/** Sorts many expenses, at once on the screen, with as many requests as their number needs. The caller tells how it went. */
export async function changeExpenses({ expenses, sortingOf, send }: ManyExpenses): Promise<ChangedExpenses> {
  const byId = new Map(expenses.map((expense) => [expense.id, expense]));
  let updated = 0;
  const together = async (
    ids: readonly ExpenseId[],
  ): Promise<ServiceResult<{ readonly changed: ReadonlySet<ExpenseId> }>> => {
    const concerned = ids.map((id) => byId.get(id)!);
    const answer = await inTurnOfAll(ids, () => send(ids));
    if (!answer.success && answer.status === 404) {
      // One that is gone holds up no other.
      const left = await findLeft(concerned);
      if (left.length > 0 && left.length < ids.length) return together(left);
    }
    if (!answer.success && !(isUnanswered(answer) && (await areSorted(concerned, sortingOf)))) return answer;
    const sorted = concerned.filter((expense) => Object.keys(sortingOf(expense)).length > 0);
    updated += (answer.success ? answer.updated : undefined) ?? sorted.length;
    takeExpenses(concerned.map((expense) => ({ ...expense, ...sortingOf(expense) })));
    return { success: true, changed: new Set(ids) };
  };
  const ids = [...byId.keys()];
  const removeEdits = expenseEdits.addEditToMany(ids, (expense) => ({ ...expense, ...sortingOf(expense) }));
  try {
    const refusals = await changeMany(ids, { together, alone: (id) => together([id]) });
    if ([...refusals.values()].some(isStale)) reloadExpenses();
    return { refusals, updated };
  } finally {
    removeEdits();
  }
}

/** Sends what concerns several expenses when earlier changes of each have their answers. */
function inTurnOfAll(ids: readonly ExpenseId[], send: () => Promise<Sent>): Promise<Sent> {
  // In one order: two such steps would wait for each other.
  const inOrder = [...ids].sort((a, b) => a - b);
  return inOrder.reduceRight((next, id) => () => inOwnTurn(`expense ${id}`, next), send)();
}

/** Those that a colleague has neither split nor deleted; none while that isn't known. */
async function findLeft(expenses: readonly Expense[]): Promise<readonly ExpenseId[]> {
  const newest = await loadNewest(expenses);
  return newest.success ? [...newest.found.keys()] : [];
}

/** Whether a request without an answer was carried out all the same. */
async function areSorted(expenses: readonly Expense[], sortingOf: ManyExpenses['sortingOf']): Promise<boolean> {
  const newest = await loadNewest(expenses);
  return (
    newest.success &&
    expenses.every((expense) => {
      const now = newest.found.get(expense.id);
      return now !== undefined && isSortedAs(now, sortingOf(expense));
    })
  );
}
