/*
 * Runs the sandbox server over its requests, as one signed-in owner, and checks what happens to
 * entries that wait to be billed, to recurring items and to the expenses behind them. Each test
 * starts a server of its own, so the ids and remainders of the demo data that it names hold
 * whatever another test did. Most results are read back through the same requests; only one test
 * looks into the server's records, for an id. Within a test the order of steps matters, as each
 * remainder builds on the charges before it.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Expense } from '#core/records/expense.ts';
import type { InvoiceableItem, RecurringItem } from '#core/records/invoice.ts';
import type { BillableExpense } from '#core/services/invoiceableItems.ts';
import { testClock } from '../../clock.ts';
import { projectId } from '../../demoIds.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
let mara: Ask; // an owner
beforeEach(async () => {
  // The clock stands still in August 2026, which is why new charges below carry the date
  // 2026-08-05 and the month 2026-08.
  server = await startSandbox({ clock: testClock('2026-08-05 12:00:00Z') });
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

const waiting = async () =>
  (await mara<{ invoiceable_items: InvoiceableItem[] }>('GET invoiceable_items')).invoiceable_items;
/**
 * Gives undefined for an expense that isn't in the list of its project, so a wrong project looks
 * the same here as one that is used up.
 */
const leftOf = async (id: number, project = projectId(1)) => {
  const path = 'GET invoiceable_items/billable-expenses';
  const { expenses } = await mara<{ expenses: BillableExpense[] }>(path, { project_id: project });
  return expenses.find((expense) => expense.id === id)?.remaining;
};
const addEntries = (ids: readonly number[]) => mara('POST recurring_items/add_timers', { recurring_item_ids: ids });

it('bills recurring items once more, and no more of an expense than is left', async () => {
  const before = await waiting();
  expect(await leftOf(13)).toBe(1000);
  await addEntries([1, 2]);
  // New entries come last in the list, so cutting off as many as there were before leaves just the
  // two that were added.
  expect((await waiting()).slice(before.length)).toMatchObject([
    { project_id: projectId(2), description: 'Shop hosting', invoice_amount: 90, date: '2026-08-05' },
    { project_id: projectId(1), invoice_amount: 100, expense_id: 13 },
  ]);
  // The charge of 100 came out of the 1000 that were left.
  expect(await leftOf(13)).toBe(900);
  const { recurring_items } = await mara<{ recurring_items: RecurringItem[] }>('GET recurring_items');
  // Only the months of the first two grow. The second one had June and July before, and the third
  // wasn't asked for.
  expect(recurring_items.map((row) => row.charged_months)).toEqual([
    ['2026-08'],
    ['2026-06', '2026-07', '2026-08'],
    [],
  ]);

  // At 850 a month the 900 that are left cover one whole charge. The second is cut down to the
  // remaining 50, and a third finds nothing to charge.
  await mara('PUT update_recurring_items/2', { id: 2, project_id: projectId(1), cost: 850, description: 'Map tiles' });
  await addEntries([2]);
  await addEntries([2]);
  expect((await waiting()).slice(-2).map((item) => item.invoice_amount)).toEqual([850, 50]);
  const count = (await waiting()).length;
  // The refusal covers the whole request: item 1 is sent along with the exhausted one, yet the
  // count stays as it was.
  expect(await addEntries([1, 2])).toMatchObject({ http: 409 });
  expect(await waiting()).toHaveLength(count);
});

it('lets an item use up its own project’s expense, and no more of it', async () => {
  const add = (item: object) => mara<{ readonly 0: InvoiceableItem }>('POST invoiceable_items', { item });
  const item = {
    project_id: projectId(2),
    invoice_amount: 300,
    paid_amount: 200,
    description: 'Hosting',
    expense_id: 9,
  };
  // Expense 9 belongs to project 2, so an item of project 1 can't draw on it.
  expect(await add({ ...item, project_id: projectId(1) })).toMatchObject({ http: 422 });
  const { 0: made } = await add(item);
  expect(await leftOf(9, projectId(2))).toBe(40);
  // One more than the 40 that are left after the first item took 200 of 240.
  expect(await add({ ...item, paid_amount: 41 })).toMatchObject({ http: 422 });
  // An item's own former share counts as free while it is changed: 40 left and its own 200 allow
  // 240.
  const change = { ...made, paid_amount: 240 };
  await mara(`PUT invoiceable_items/${made.id}`, change);
  // A used up expense leaves the list, rather than staying there with 0.
  expect(await leftOf(9, projectId(2))).toBeUndefined();
  await mara(`DELETE invoiceable_items/${made.id}`);
  expect(await leftOf(9, projectId(2))).toBe(240);
});

it('lets items of a voided invoice be corrected or deleted, and leaves that as it was', async () => {
  const before = await waiting();
  const lines = async () => (await mara('GET invoice/1004')).timers;
  const billed = await lines();
  await mara('PUT invoices/4', { id: 4, status: 'voided' });
  // Compared by id, as entries that come back need not stand at the end of the list.
  const back = (await waiting()).filter(({ id }) => !before.some((item) => item.id === id));
  expect(back.map(({ invoice_amount }) => invoice_amount)).toEqual([148.5, 100]);
  await mara(`PUT invoiceable_items/${back[0]!.id}`, { ...back[0], invoice_amount: 140 });
  expect(await waiting()).toContainEqual(expect.objectContaining({ id: back[0]!.id, invoice_amount: 140 }));
  // The corrected entry now says 140, but the voided invoice still shows the lines that it had
  // when it was billed.
  expect(await lines()).toEqual(billed);

  await mara('PUT invoices/1', { id: 1, status: 'voided' });
  const { timers } = await mara('GET invoice/1001');
  // The row still carries the number of its voided invoice, which is how it is found here.
  await mara(`DELETE invoiceable_items/${server.records.invoiceItems.find((row) => row.invoice_id === '1001')!.id}`);
  // With one of its items deleted, the invoice can't leave the voided state again, and it goes on
  // showing the same lines.
  expect(await mara('PUT invoices/1', { id: 1, status: 'sent' })).toMatchObject({ http: 409 });
  expect(await mara('GET invoice/1001')).toMatchObject({ timers });
});

it('brings back a deleted item of a project that was deleted', async () => {
  const item = (await waiting()).find(({ project_id }) => project_id === projectId(2))!;
  await mara(`DELETE projects/${projectId(2)}`);
  await mara(`DELETE invoiceable_items/${item.id}`);
  expect(await mara('POST invoiceable_items', { item })).toMatchObject({ http: 200 });
  // The entry returns with all that it had except its id, which may be a new one.
  expect(await waiting()).toContainEqual(expect.objectContaining({ ...item, id: expect.any(Number) }));
});

it('keeps a recurring item as it was written, for a project and an amount', async () => {
  const terms = { project_id: projectId(1), cost: '12.50', description: 'Domain', linked_expense_id: 12 };
  const { recurring_items: made } = await mara<{ recurring_items: RecurringItem }>('POST store_recurring_items', terms);
  // The cost is sent as text and comes back as a number; what wasn't sent is filled in.
  expect(made).toMatchObject({ ...terms, cost: 12.5, amortizes_expense_id: null, is_active: true });
  expect(await mara('POST store_recurring_items', { ...terms, cost: 0 })).toMatchObject({ http: 422 });
  expect(await mara('POST store_recurring_items', { ...terms, project_id: '' })).toMatchObject({ http: 422 });
});

interface Page {
  readonly rows: readonly Expense[];
  readonly totals: { readonly count: number; readonly sum: number; readonly by_kind: object };
  readonly matching: number;
}

// The ids are compared in order, so each case checks the sorting and the paging as well as the
// filter.
it.each([
  ['a project', { status: 'attached', kind: 'resale', sort: 'amount' }, [13, 3, 9, 12]],
  ['a word and an amount', { q: 'HOSTING', min_amount: 100 }, [10, 9]],
  ['no kind', { kind: 'none' }, [7]],
  ['a page', { status: 'all', limit: 2, offset: 1 }, [7, 14]],
])('lists expenses by %s', async (_, query, ids) => {
  const { rows, totals, matching } = await mara<Page>('GET expenses', query);
  expect(rows.map(({ id }) => id)).toEqual(ids);
  expect(totals.count).toBe(matching);
});

it('sums up what running the business cost', async () => {
  const { totals } = await mara<Page>('GET expenses', { status: 'all' });
  // Draws and transfers are summed apart, so their 5500 don't swell the real cost.
  expect(totals).toMatchObject({ by_kind: { owner_draw: 3000, transfer: 2500, real_cost: 3306.55 } });
});
