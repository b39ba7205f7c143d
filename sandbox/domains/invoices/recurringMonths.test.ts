/*
 * Checks, through the sandbox's routes, which months a recurring item is charged for, at what
 * amount, and that no month is charged twice. Each test gets a new server on a clock that is set
 * by hand, with the recurring items emptied. The helpers add items, read the batch preview and
 * bill what it lists as the owner, while the charges are read straight from the stored rows.
 * Project 1 is billed to KESTREL and project 2 to BIRCH, so one test can follow two clients side
 * by side.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { BatchPreview } from '#core/records/batchInvoice.ts';
import type { InvoiceableItem, RecurringItem } from '#core/records/invoice.ts';
import { testClock } from '../../clock.ts';
import { clientId, projectId } from '../../demoIds.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
let mara: Ask; // an owner
const clock = testClock('2026-10-05 12:00:00Z');
beforeEach(async () => {
  // All tests share this clock and some move it, so it has to go back before the server starts.
  clock.set('2026-10-05 12:00:00Z');
  server = await startSandbox({ clock });
  mara = await signIn(server, 1);
  // Leaves only the items that a test adds itself, so that whole lists can be compared.
  server.records.recurringItems = [];
});
afterEach(() => server.close());

const [KESTREL, BIRCH] = [clientId(1), clientId(2)];
const QUARTER = { from: '2026-10-01', to: '2026-12-31' };
const OCTOBER = { from: '2026-10-01', to: '2026-10-31' };
const NOVEMBER = { from: '2026-11-01', to: '2026-11-30' };
const DECEMBER = { from: '2026-12-01', to: '2026-12-31' };
type Period = typeof QUARTER;

/**
 * Moves the time on and replaces the owner's session by one that starts then.
 */
async function waitUntil(day: string) {
  clock.set(`${day} 12:00:00Z`);
  mara = await signIn(server, 1);
}
/**
 * The terms are spread last, so a test can replace the description or tie the item to an expense.
 */
async function addItem(project: number, cost: number, terms: object = {}): Promise<number> {
  const item = { project_id: projectId(project), description: 'Hosting', cost, ...terms };
  return (await mara<{ recurring_items: RecurringItem }>('POST store_recurring_items', item)).recurring_items.id;
}
/**
 * A client for whom nothing waits is missing from the preview, which reads here as an empty list.
 */
const listed = async (period: Period, client: string) => {
  const { clients } = await mara<BatchPreview>('GET invoices/batch/preview', { ...period });
  return clients.find((row) => row.client_id === client)?.recurring_items ?? [];
};
/** Gives the number of the new invoice. */
async function bill(period: Period, client: string) {
  // Bills exactly the recurring items that the preview shows for this client and period.
  const ids = (await listed(period, client)).map(({ id }) => id);
  const chosen = { client_ids: [client], recurring_ids_by_client: { [client]: ids } };
  expect(await mara('POST invoices/batch/create', { ...period, ...chosen })).toMatchObject({ http: 200 });
  // New invoices are pushed to the end, so the last row is the one just made.
  return server.records.invoices.at(-1)!.invoice_id;
}
/** What the company's clients pay for recurring items. */
const charges = (...ids: readonly number[]) => {
  const { invoiceItems, invoices } = server.records;
  // Charges on voided invoices are left out, and so are those that wait without an invoice.
  const billing = new Set(invoices.flatMap((row) => (row.status === 'voided' ? [] : [row.invoice_id])));
  return invoiceItems
    .filter((row) => ids.includes(row.recurring_item_id!) && billing.has(row.invoice_id!))
    .map(({ month, amount }) => `${month} ${amount}`)
    .sort();
};

// Each step happens to the November invoice before December is billed. Whatever it gives back has
// to turn up on the December invoice, so that the sums come out the same.
it.each<[what: string, step: (invoice: string) => Promise<unknown>]>([
  ['that stays', async () => {}],
  [
    'that is voided',
    (invoice) => {
      // The step is given the invoice number, but the route wants the id of the row.
      const { id } = server.records.invoices.find((row) => row.invoice_id === invoice)!;
      return mara(`PUT invoices/${id}`, { id, status: 'voided' });
    },
  ],
  [
    'whose charges are dated anew and taken off',
    async (invoice) => {
      // The new date lies in December, so the test would fail if the month of a charge were read
      // from its date. Both saves are needed in this order, as the second takes the line off.
      for (const { id } of server.records.invoiceItems.filter((row) => row.invoice_id === invoice)) {
        await mara(`POST invoice-timer/${id}/save`, { report_at: '2026-12-02 00:00:00' });
        await mara(`POST invoice-timer/${id}/save`, { invoice_id: '' });
      }
    },
  ],
])('costs the same for a quarter at once and month by month, with an invoice of November %s', async (_, step) => {
  const [map, shop] = [13, 9]; // expenses: $1,000 and $240 are left
  const paysBack = { description: 'Share' };
  // At 400 a month, the $1,000 are paid back as 400, 400 and 200.
  const byMonth = [await addItem(1, 90), await addItem(1, 400, { ...paysBack, amortizes_expense_id: map })];
  // At 96 a month, the $240 are paid back as 96, 96 and 48.
  const atOnce = [await addItem(2, 90), await addItem(2, 96, { ...paysBack, amortizes_expense_id: shop })];
  // By this day all three months are over, so the whole quarter can be billed.
  await waitUntil('2027-01-04');
  await bill(OCTOBER, KESTREL);
  await step(await bill(NOVEMBER, KESTREL));
  await bill(DECEMBER, KESTREL);
  const months = ['2026-10', '2026-11', '2026-12'];
  // Pairs each month's share of the expense with the 90 for hosting: the first month gives
  // '2026-10 400' and '2026-10 90'.
  const paid = (costs: readonly number[]) => months.flatMap((month, at) => [`${month} ${costs[at]}`, `${month} 90`]);
  expect(charges(...byMonth)).toEqual(paid([400, 400, 200]).sort());

  // Three months add up to 3 × 90 = 270, and to 96 + 96 + 48 = 240, the last share being cut to
  // what is left.
  expect(await listed(QUARTER, BIRCH)).toMatchObject([
    { id: atOnce[0], description: 'Hosting', months, amount: 270 },
    { id: atOnce[1], description: 'Share', months, amount: 240 },
  ]);
  const invoice = await bill(QUARTER, BIRCH);
  expect(charges(...atOnce)).toEqual(paid([96, 96, 48]).sort());
  // The amount of 90 picks the hosting lines. Three of them would read alike, so each names its
  // month, and each is dated on the last day of it.
  const lines = server.records.invoiceItems.filter((row) => row.invoice_id === invoice && row.amount === 90);
  expect(lines.map(({ description, date }) => [description, date])).toEqual([
    ['Hosting, October 2026', '2026-10-31'],
    ['Hosting, November 2026', '2026-11-30'],
    ['Hosting, December 2026', '2026-12-31'],
  ]);
  // Once everything is billed, nothing may wait for either client.
  expect([await listed(QUARTER, BIRCH), await listed(QUARTER, KESTREL)]).toEqual([[], []]);
});

// The item is made in October 2026 and today is 5 November. A period that reaches past today stops
// at November, but one that lies wholly ahead is charged in full. Without a first day, only the
// month of the last day counts.
it.each<[what: string, period: Partial<Period>, months: readonly string[] | undefined]>([
  ['the month before it was made', { from: '2026-09-01', to: '2026-09-30' }, undefined],
  ['all until the present', { from: '2026-01-01', to: '2027-12-31' }, ['2026-10', '2026-11']],
  ['without a first day', { to: '2026-11-30' }, ['2026-11']],
  ['in advance', { from: '2026-12-01', to: '2027-01-31' }, ['2026-12', '2027-01']],
])('charges an item from its first month on: %s', async (_, period, months) => {
  const id = await addItem(2, 90);
  await waitUntil('2026-11-05');
  expect((await listed(period as Period, BIRCH)).map((row) => row.months)).toEqual(months ? [months] : []);
  // What was stored before knows no first month.
  server.records.recurringItems = server.records.recurringItems.map(({ first_month: _first, ...row }) => row);
  // Without a first month, just the last month of what was expected remains, or September itself,
  // which was refused before.
  const last = months?.slice(-1) ?? ['2026-09'];
  expect(await listed(period as Period, BIRCH)).toMatchObject([{ id, months: last }]);
});

it('lets items end with their project and with the expense that they pay back', async () => {
  const shop = 9; // an expense of which $240 are left
  await addItem(2, 90, { amortizes_expense_id: shop });
  await addItem(1, 100, { amortizes_expense_id: 13 });
  // This one is only linked to the expense and does not pay it back, so it must outlive it and
  // merely lose the link.
  const stays = await addItem(1, 45, { linked_expense_id: 13 });
  await mara('DELETE expenses/13');
  await mara(`DELETE projects/${projectId(2)}`);
  expect([await listed(OCTOBER, BIRCH), await listed(OCTOBER, KESTREL)]).toMatchObject([[], [{ id: stays }]]);
  const { recurring_items } = await mara<{ recurring_items: RecurringItem[] }>('GET recurring_items');
  expect(recurring_items).toMatchObject([{ id: stays, linked_expense_id: null }]);
  // Nobody pays the rest of the expense at once, unasked.
  const { clients } = await mara<BatchPreview>('GET invoices/batch/preview', OCTOBER);
  // The item that paid this expense back ended with its project, yet the expense may not appear in
  // the preview on its own.
  expect(clients.flatMap((row) => row.expenses).some(({ id }) => id === shop)).toBe(false);
});

it.each([
  ['has charged for', true],
  ['never charged for', false],
])('bills no cost by itself that a deleted item has charged for: one that it %s', async (_, isCharged) => {
  // The expense is linked to the item. Once the item has charged for it, deleting the item must
  // not let the expense be billed as well; if it never charged, the expense has to show up.
  const hosting = 12; // an expense of the same project
  const id = await addItem(2, 90, { linked_expense_id: hosting });
  if (isCharged) await bill(OCTOBER, BIRCH);
  await mara(`PUT delete_recurring_items/${id}`);
  const { clients } = await mara<BatchPreview>('GET invoices/batch/preview', NOVEMBER);
  expect(clients.flatMap((row) => row.expenses).some((row) => row.id === hosting)).toBe(!isCharged);
});

// Deletes and restores first the charge, then the item. October counts as open while the charge is
// gone and as charged once it is back, so billing the quarter adds no second one.
it('charges no month twice after an item or a charge was deleted by mistake', async () => {
  const id = await addItem(2, 90);
  await mara('POST recurring_items/add_timers', { recurring_item_ids: [id] });
  const charge = (await mara<{ invoiceable_items: InvoiceableItem[] }>('GET invoiceable_items')).invoiceable_items.at(
    -1,
  )!;
  await mara(`DELETE invoiceable_items/${charge.id}`);
  expect(await listed(OCTOBER, BIRCH)).toMatchObject([{ id, months: ['2026-10'], amount: 90 }]);
  await mara('POST invoiceable_items', { item: charge });
  await mara(`PUT delete_recurring_items/${id}`);
  const item = { id, project_id: projectId(2), description: 'Hosting', cost: 90 };
  expect(await mara('POST store_recurring_items', item)).toMatchObject({
    recurring_items: { id, charged_months: ['2026-10'] },
  });
  await bill(QUARTER, BIRCH);
  expect(charges(id)).toEqual(['2026-10 90']);
});
