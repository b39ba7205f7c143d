import type { Expense } from '#core/records/expense.ts';

/** What owners sort an expense by. */
export type Sorting = Partial<Pick<Expense, 'kind' | 'project_id' | 'client_id' | 'category_id' | 'category_name'>>;

const nameOf = ({ category_name }: Sorting) => category_name?.toLowerCase() || null;

/** Whether an expense is sorted that way. Categories are known by their names: a new one has no id at first. */
export function isSortedAs(expense: Expense, sorting: Sorting): boolean {
  return Object.entries(sorting).every(([field, value]) => {
    if (field === 'category_id') return true;
    if (field === 'category_name') return nameOf(expense) === nameOf(sorting);
    return expense[field as keyof Sorting] === value;
  });
}
