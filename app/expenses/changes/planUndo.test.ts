/*
 * Checks which values `planUndo` sends back and which expenses it leaves alone. The first test
 * takes one expense through a step and a later change, the second checks grouping and the count of
 * those left out.
 */
import { expect, test } from 'vitest';
import { sampleExpense } from '#testing/samples/expense.ts';
import { planUndo } from './planUndo.ts';

const before = sampleExpense({ kind: 'labor', category_id: 3, category_name: 'Meals' });
const assigned = { project_id: 'p1', client_id: 'c1' };

// Each row holds the step, what happened after it, and the changes expected. In the third, the id
// went from -1 to 9 but the name is still Tools, so the step counts as untouched and category 3
// comes back.
test.each([
  ['a kind', { kind: 'resale' }, {}, { kind: 'labor' }],
  ['a project and its client', assigned, {}, { project_id: '', client_id: '' }],
  ['a category that was new', { category_id: -1, category_name: 'Tools' }, { category_id: 9 }, { category_id: 3 }],
  ['nothing where a colleague has changed it since', { kind: 'resale' }, { kind: 'transfer' }, undefined],
  ['nothing where only the client is another one by now', assigned, { client_id: 'c2' }, undefined],
] as const)('gives back %s', (_what, sorting, since, changes) => {
  // A later note must not stop the undo, as only the fields of the step are compared.
  const now = { ...before, ...sorting, ...since, notes: 'Written since' };
  expect(planUndo([{ before, sorting }], new Map([[7, now]])).parts.map((part) => part.changes)).toEqual(
    changes ? [changes] : [],
  );
});

test('sends the same for those that were alike, and leaves out what is gone', () => {
  const kinds = ['labor', 'labor', null, 'transfer'] as const;
  const steps = kinds.map((kind, id) => ({ before: { ...before, id, kind }, sorting: { kind: 'resale' } as const }));
  // The ids are the indexes 0 to 3, and 3 is left out here as if deleted. It makes up the 1 in
  // `changedSince`.
  const newest = new Map(steps.slice(0, 3).map((step) => [step.before.id, { ...step.before, ...step.sorting }]));
  const { parts, changedSince } = planUndo(steps, newest);
  expect(parts.map(({ expenses, changes }) => [expenses.map(({ id }) => id), changes])).toEqual([
    [[0, 1], { kind: 'labor' }],
    [[2], { kind: '' }],
  ]);
  expect(changedSince).toBe(1);
});
