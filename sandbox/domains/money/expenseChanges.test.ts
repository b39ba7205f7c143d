/*
 * Sends requests to a sandbox that is started anew for each test, signed in as an owner, and
 * checks how expenses are classified, refused, ruled and deleted. Results are mostly read back
 * through requests, so that what the server kept is tested and not just its answer. Some tests
 * reach into server.records, to plant rows or to look at what the list doesn't show. The ids in
 * the tests are those of the demo data, where 8 was split into 9 and 10.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Expense, ExpenseCategory } from '#core/records/expense.ts';
import { testClock } from '../../clock.ts';
import { clientId, projectId, SECOND_COMPANY } from '../../demoIds.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
let mara: Ask; // an owner
beforeEach(async () => {
  server = await startSandbox({ clock: testClock('2026-08-05 12:00:00Z') });
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

const list = async () => (await mara<{ rows: Expense[] }>('GET expenses')).rows;
/**
 * Undefined also for an expense that was split, since the list has its parts in its place.
 */
const one = async (id: number) => (await list()).find((row) => row.id === id);
const categoryNames = async () =>
  (await mara<{ categories: ExpenseCategory[] }>('GET expense-categories')).categories.map(({ name }) => name);

it('changes what is sent, and clears what is sent empty', async () => {
  const attributed = { project_id: projectId(2), client_id: clientId(2) };
  // The spaces around the note are part of the test: notes are kept as typed, while the name of a
  // new category is trimmed.
  const sorted = await mara('PATCH expenses/7', { kind: 'resale', notes: ' Lunch ', ...attributed });
  expect(sorted).toMatchObject({ expense: { id: 7, kind: 'resale', notes: ' Lunch ', ...attributed } });
  // Notes are not sent this time, so they must survive, while the three empty values become null.
  const cleared = await mara('PATCH expenses/7', { kind: '', project_id: '', client_id: '' });
  expect(cleared).toMatchObject({ expense: { kind: null, notes: ' Lunch ', project_id: null, client_id: null } });
});

it('makes a category once, however its name is written, and none for a refused change', async () => {
  expect(await mara('PATCH expenses/7', { category_id: 'new:Meals out' })).toMatchObject({
    expense: { category_name: 'Meals out' },
  });
  // After "new:" the rest is trimmed and compared without regard to capitals, so this finds the
  // category made above and keeps its first spelling.
  expect(await mara('PATCH expenses/11', { category_id: 'new: MEALS OUT ' })).toMatchObject({
    expense: { category_name: 'Meals out' },
  });
  // The kind is what gets refused. Were the category read first, "Other" would already exist and
  // show up in the names below.
  expect(await mara('PATCH expenses/11', { category_id: 'new:Other', kind: 'gift' })).toMatchObject({ http: 422 });
  expect(await categoryNames()).toEqual(['Meals out', 'Tools', 'Travel']);
  expect(await mara('PATCH expenses/11', { category_id: '' })).toMatchObject({ expense: { category_id: null } });
});

it.each([
  ['a split one', 'PATCH expenses/8', { kind: 'labor' }, 404],
  ['one that is not there', 'DELETE expenses/999', {}, 404],
  ['a foreign project', 'PATCH expenses/7', { project_id: 'ffffffff-0000-4000-8000-000000000000' }, 404],
  ['those of another company', 'POST expenses/bulk-assign', { ids: [7, 30], kind: 'labor' }, 404],
  ['some of which one is split', 'POST expenses/bulk-assign', { ids: [7, 8], kind: 'labor' }, 404],
  ['a rule without a vendor', 'POST expenses/14/save-as-rule', {}, 422],
  ['a rule without a classification', 'POST expenses/7/save-as-rule', {}, 422],
  ['a category that QuickBooks lacks', 'POST expenses/11/accept-category', {}, 422],
])('refuses %s', async (_what, request, fields, http) => {
  // A copy under another company, for the case that names 30. Expense 7 could be changed alone, so
  // the unchanged list shows that one bad id stops the whole request.
  const foreign = { ...server.records.expenses[0]!, id: 30, company_id: SECOND_COMPANY };
  server.records.expenses.push(foreign);
  const before = await list();
  expect(await mara(request, fields)).toMatchObject({ http });
  expect(await list()).toEqual(before);
});

it('changes several at once, and takes over the categories of QuickBooks where it has some', async () => {
  expect(await mara('POST expenses/bulk-assign', { ids: [7, 11], kind: 'labor' })).toMatchObject({ updated: 2 });
  // Expense 2 was labor before; 11 and 7 have just become so.
  expect((await list()).filter(({ kind }) => kind === 'labor').map(({ id }) => id)).toEqual([11, 7, 2]);
  // Ids may come as text. Of the four, 11 has no QuickBooks category and is skipped; the other
  // three share two categories, each of which is answered once.
  const answer = await mara('POST expenses/bulk-accept-category', { ids: ['7', '11', '13', '1'] });
  expect(answer).toMatchObject({ updated: 3, skipped: 1, categories: [{ name: 'Software' }, { name: 'Meals' }] });
  expect(await one(1)).toMatchObject({ category_name: 'Software' });
});

it('classifies what has come from a vendor like the expense that became its rule', async () => {
  const { records } = server;
  // Same vendor as expense 2 but without its classification, so the rule has exactly one expense
  // to apply to.
  records.expenses.push({
    ...records.expenses.find(({ id }) => id === 2)!,
    id: 20,
    kind: null,
    project_id: null,
    client_id: null,
  });
  expect(await mara('POST expenses/2/save-as-rule')).toMatchObject({ applied_to: 1 });
  expect(await one(20)).toMatchObject({ kind: 'labor', project_id: projectId(1), client_id: clientId(1) });
});

it('deletes an expense for good: what it billed stays, and a split one goes with its last part', async () => {
  const lines = server.records.invoiceItems.length;
  for (const id of [13, 9]) expect(await mara(`DELETE expenses/${id}`)).toMatchObject({ http: 200 });
  // Part 10 is still there, yet the split expense itself is not listed.
  expect(await one(8)).toBeUndefined();
  await mara('DELETE expenses/10');
  expect((await list()).filter(({ id }) => [8, 9, 10, 13].includes(id))).toEqual([]);
  expect(server.records.invoiceItems).toHaveLength(lines);
  // The split expense comes last, as it goes only once 10, its last part, is deleted.
  expect(server.records.deletedExpenses.map(({ id }) => id)).toEqual([13, 9, 10, 8]);
});
