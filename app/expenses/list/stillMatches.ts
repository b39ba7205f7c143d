import type { Expense } from '#core/records/expense.ts';
import type { ExpenseQuery } from '#core/services/expenses.ts';

/** Whether a listed expense still is what was asked for, after all that can be changed in the list but its description. */
export function stillMatches(
  { project_id, kind, category_id }: Pick<Expense, 'project_id' | 'kind' | 'category_id'>,
  query: ExpenseQuery,
): boolean {
  const isChosen = (choice: string | undefined, value: string | number | null) =>
    choice === undefined || choice === 'all' || choice === String(value || 'none');
  return (
    isChosen(query.status, project_id ? 'attached' : 'unattached') &&
    isChosen(query.kind, kind) &&
    isChosen(query.category, category_id)
  );
}
