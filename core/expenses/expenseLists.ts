import type { Expense } from '../records/expense.ts';

/** A list of expenses on the screen. */
interface ExpenseFollower {
  /** Gets what the server has of some expenses by now. */
  readonly take: (changed: readonly Expense[]) => void;
  readonly reload: () => unknown;
}

const followers = new Set<ExpenseFollower>();

/** Has a list follow what is saved or taken back, also by steps of an earlier visit. Returns the end of it. */
export function followExpenses(follower: ExpenseFollower): () => void {
  followers.add(follower);
  return () => void followers.delete(follower);
}

export const takeExpenses: ExpenseFollower['take'] = (changed) => {
  for (const { take } of followers) take(changed);
};

export const reloadExpenses = (): void => {
  for (const { reload } of followers) reload();
};
