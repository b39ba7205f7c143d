import type { Expense } from '#core/records/expense.ts';
import type { CategoryChoice } from '#core/services/expenses.ts';
import type { Sorting } from './sorting.ts';

/** Stands for the id of a category that the server is still to make. */
const UNMADE = -1;

const NEW = 'new:';

export const newCategory = (name: string): CategoryChoice => `${NEW}${name}`;

/** What an expense will hold once a choice is saved. `name` is that of a category which is there already. */
export function chosenCategory(choice: CategoryChoice, name: string | null): Sorting {
  if (choice === '') return { category_id: null, category_name: null };
  const isNew = String(choice).startsWith(NEW);
  if (isNew) return { category_id: UNMADE, category_name: String(choice).slice(NEW.length) };
  return { category_id: Number(choice), category_name: name };
}

/** The choice that gives an expense its own category again. */
export function choiceOf({
  category_id,
  category_name,
}: Pick<Expense, 'category_id' | 'category_name'>): CategoryChoice {
  if (category_id === UNMADE) return newCategory(category_name ?? '');
  return category_id ?? '';
}
