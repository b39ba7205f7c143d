/*
 * Checks which category name a saved expense ends up with when the server's answer has an id but
 * no name. The name may come from the expense before the change, from the choice just made, or
 * stay null if neither fits the id.
 */
import { expect, test } from 'vitest';
import type { Expense } from '#core/records/expense.ts';
import { sampleExpense } from '#testing/samples/expense.ts';
import { chosenCategory } from './categoryChoice.ts';
import { sortExpense } from './sortExpense.ts';
import type { Sorting } from './sorting.ts';

const TOOLS = sampleExpense({ category_id: 1, category_name: 'Tools' });

test.each<[what: string, sorting: Sorting, answered: Partial<Expense>, name: string | null]>([
  ['one that was just made', chosenCategory('new:Meals out', null), { category_id: 9 }, 'Meals out'],
  ['one that it keeps', { kind: 'labor' }, { category_id: 1 }, 'Tools'],
  ['one that a colleague has chosen meanwhile', { kind: 'labor' }, { category_id: 2 }, null],
  ['one that the answer names itself', { kind: 'labor' }, { category_id: 2, category_name: 'Travel' }, 'Travel'],
])('a category has its name where the answer has the id alone: %s', async (_, sorting, answered, name) => {
  // The name is cleared before `answered` is spread, so only the last row brings its own.
  // Otherwise Tools would count as named by the answer.
  const expense = { ...TOOLS, category_name: null, ...answered };
  const saved = await sortExpense(TOOLS, sorting, async () => ({ success: true, expense }));
  expect(saved).toMatchObject({ success: true, expense: { ...answered, category_name: name } });
});
