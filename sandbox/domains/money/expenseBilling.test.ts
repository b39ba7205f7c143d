/*
 * Follows expenses through the sandbox's routes as they are split, put on invoices, taken off,
 * moved and deleted, and checks what remains to be billed after each step. Two amounts have to be
 * told apart: what an expense cost and what its client is charged. Most tests first shape a row
 * with edit or a split, bill it with bill, and read the outcome through whereIs, which also checks
 * that the routes agree. Amounts and ids come from the demo.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { addAmounts } from '#core/lib/money.ts';
import type { BatchPreview } from '#core/records/batchInvoice.ts';
import type { CandidateInvoice, Expense, ExpenseAmortization } from '#core/records/expense.ts';
import type { Invoice, InvoiceableItem, InvoiceLine } from '#core/records/invoice.ts';
import { testClock } from '../../clock.ts';
import { clientId, projectId } from '../../demoIds.ts';
import { change } from '../../rows.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';
import type { ExpenseRow } from './expenseRecords.ts';

let server: Sandbox;
let mara: Ask; // an owner
beforeEach(async () => {
  // A new server for each test, as they change its records. The fixed clock keeps the demo's dates
  // where the tests expect them.
  server = await startSandbox({ clock: testClock('2026-08-05 12:00:00Z') });
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

/**
 * They cost 612, 260 and 86. The licence already waits to be billed, at a price of its own.
 */
const [SEATS, LICENCE, TRAIN] = [1, 3, 14];
const OPEN_FOR_KESTREL = 1; // an invoice

/**
 * Changes the row directly, past the routes and whatever they do besides.
 */
const edit = (id: number, fields: Partial<ExpenseRow>) =>
  change(
    server.records.expenses,
    server.records.expenses.find((row) => row.id === id)!,
    fields,
  );
/**
 * Without an amount, all that is left is billed. A refusal comes back as an answer with its http
 * status, so tests compare it like any other.
 */
const bill = (id: number, invoice: number, amount?: number | string) =>
  mara<{ amount_added: number; message?: string }>(`POST expenses/${id}/add-to-invoice/${invoice}`, { amount });
/**
 * The route takes the invoice's number, which is 1000 above the id in these calls: 1 is 1001.
 */
const invoice = async (id: number) => (await mara<{ invoice: Invoice }>(`GET invoice/${1000 + id}`)).invoice;
/** What "Where this expense went" says. It never differs from the row. */
async function whereIs(id: number) {
  const { expense, line_items, ...sums } = await mara<ExpenseAmortization>(`GET expenses/${id}/amortization`);
  const { rows } = await mara<{ rows: Expense[] }>('GET expenses');
  // The list and the detail must show the same expense, and the lines must add up to what counts
  // as billed. Each call checks this, whatever the test is about.
  expect(rows.find((row) => row.id === id)).toEqual(expense);
  expect(expense).toMatchObject({ amortized_amount: sums.amortized_amount, remaining_amount: sums.remaining_amount });
  expect(addAmounts(line_items.map(({ amount }) => amount))).toBe(sums.amortized_amount);
  const { amortized_amount: billed, remaining_amount: left, fully_amortized } = sums;
  return { billed, left, isDone: fully_amortized, lines: line_items };
}

it('bills a part of a split expense in portions, at what its client is charged', async () => {
  const { children, drift_warning } = await mara<{ children: Expense[]; drift_warning?: string }>(
    `POST expenses/${SEATS}/split`,
    {
      splits: [
        { expense: 204, invoice_amount: 240.5, project_id: projectId(1), client_id: clientId(1) },
        { expense: 204, project_id: projectId(2), client_id: clientId(2), notes: 'The shop' },
        { expense: 200, project_id: projectId(6) },
      ],
    },
  );
  // The parts come to 204 + 204 + 200 = 608 of 612. That earns a warning, not a refusal.
  expect(drift_warning).toContain('$4.00 less');
  // A part without notes takes those of the whole, and the third gets its client through its
  // project.
  expect(children).toMatchObject([
    { expense: 204, parent_expense_id: SEATS, notes: 'Design tool seats, one year', client_id: clientId(1) },
    { notes: 'The shop', client_id: clientId(2) },
    { client_id: clientId(5) },
  ]);
  const { id } = children[0]!;
  const before = (await invoice(OPEN_FOR_KESTREL)).total!;

  // The amount may come as text. From here on the charge counts, not the cost: 240.50 - 100.25
  // leaves 140.25.
  expect(await bill(id, OPEN_FOR_KESTREL, '100.25')).toMatchObject({ amount_added: 100.25 });
  expect(await whereIs(id)).toMatchObject({ billed: 100.25, left: 140.25, isDone: false });
  const { clients } = await mara<BatchPreview>('GET invoices/batch/preview', { to: '2026-08-31' });
  expect(clients.find((row) => row.client_id === clientId(1))!.expenses).toContainEqual(
    expect.objectContaining({ id, amount: 140.25 }),
  );
  // One cent more than is left is refused, and so is another go once nothing is left.
  expect(await bill(id, OPEN_FOR_KESTREL, 140.26)).toMatchObject({ http: 409 });
  expect(await bill(id, OPEN_FOR_KESTREL)).toMatchObject({ amount_added: 140.25 });
  expect(await bill(id, OPEN_FOR_KESTREL)).toMatchObject({ http: 409 });
  expect(await whereIs(id)).toMatchObject({ billed: 240.5, left: 0, isDone: true });
  expect((await invoice(OPEN_FOR_KESTREL)).total).toBe(addAmounts([before, 240.5]));
});

it('can bill again what was taken off its invoice, or stood on one that was voided', async () => {
  edit(TRAIN, { project_id: projectId(1), client_id: clientId(1) });
  await bill(TRAIN, OPEN_FOR_KESTREL, 50);
  const [line] = (await whereIs(TRAIN)).lines;
  await mara(`POST invoice-timer/${line!.item_id}/save`, { invoice_id: '' });
  // All 86 are open again, not just the 36 that were never billed.
  expect(await whereIs(TRAIN)).toMatchObject({ billed: 0, left: 86, lines: [] });

  await bill(TRAIN, OPEN_FOR_KESTREL, 40);
  await bill(TRAIN, OPEN_FOR_KESTREL, 36);
  await mara(`PUT invoices/${OPEN_FOR_KESTREL}`, { status: 'voided' });
  // Read before the expense is billed elsewhere, to show below that the voided invoice keeps its
  // lines.
  const voided = await mara<{ timers: unknown }>('GET invoice/1001');
  expect(await whereIs(TRAIN)).toMatchObject({ billed: 0, left: 86, isDone: false });

  // The 40 and 36 on the voided invoice no longer count, so the full 86 can go to another one.
  expect(await bill(TRAIN, 8)).toMatchObject({ amount_added: 86 });
  expect(await whereIs(TRAIN)).toMatchObject({ billed: 86, left: 0, isDone: true });
  expect((await mara<{ timers: unknown }>('GET invoice/1001')).timers).toEqual(voided.timers);
});

/** An expense of Kestrel's that cost $204 and is charged at $240.50. */
async function chargedHigher(): Promise<number> {
  const part = { expense: 204, project_id: projectId(1) };
  // The two parts differ only in the charge. The first child is the dearer one, so the order
  // matters.
  const splits = [{ ...part, invoice_amount: 240.5 }, part];
  return (await mara<{ children: Expense[] }>(`POST expenses/${SEATS}/split`, { splits })).children[0]!.id;
}

it('uses up the portion that was chosen, whatever its price becomes', async () => {
  const id = await chargedHigher();
  await bill(id, OPEN_FOR_KESTREL, 100.25);
  const line = (await whereIs(id)).lines[0]!.item_id;
  await mara(`POST invoice-timer/${line}/save`, { client_rate: 80 });
  // What is left goes by the portion of 100.25 that was picked, not by the new price: 240.50 -
  // 100.25 stays 140.25, at 80 as at 120.
  expect(await whereIs(id)).toMatchObject({ billed: 80, left: 140.25, isDone: false });
  await mara(`POST invoice-timer/${line}/save`, { client_rate: 120 });
  expect(await whereIs(id)).toMatchObject({ billed: 120, left: 140.25 });

  // Taken off, corrected, deleted and brought back, then billed in two parts.
  await mara(`POST invoice-timer/${line}/save`, { invoice_id: '' });
  await mara(`PUT invoiceable_items/${line}`, { invoice_amount: 90, description: 'Seats', date: '2026-08-01' });
  // Has to be read before it is deleted, since it is sent back as it was.
  const [item] = await waitingFor(id);
  await mara(`DELETE invoiceable_items/${line}`);
  expect(await whereIs(id)).toMatchObject({ left: 240.5 });
  await mara('POST invoiceable_items', { item });
  // The item waits at its corrected price, so 140.25 + 90 = 230.25 is left.
  expect(await whereIs(id)).toMatchObject({ left: 230.25 });
  await bill(id, OPEN_FOR_KESTREL, 200);
  // Bills the remaining 30.25 on the second invoice.
  await bill(id, 8);
  expect(await whereIs(id)).toMatchObject({ billed: 230.25, left: 0, isDone: true });
  const costs = (await Promise.all([OPEN_FOR_KESTREL, 8].map(invoice))).map((row) => row.expense_cost!);
  // The cost is shared out over both invoices without loss or gain: 204 for this expense, however
  // its price changed.
  expect(addAmounts(costs)).toBe(304); // with $100 for the map tiles
});

it('counts costs against the cost of an expense, and charges against its charge', async () => {
  const id = await chargedHigher();
  const left = async () => {
    // This list tells what remains of the cost, where whereIs tells what remains of the charge.
    const { expenses } = await mara<{ expenses: { id: number; remaining: number }[] }>(
      'GET invoiceable_items/billable-expenses',
    );
    return expenses.find((row) => row.id === id)?.remaining;
  };
  const item = { project_id: projectId(1), expense_id: id, description: 'Seats', date: '2026-08-01' };
  expect(await left()).toBe(204);
  await bill(id, OPEN_FOR_KESTREL, 100.25);
  // The portion uses up cost in proportion: 204 × 100.25 / 240.50 = 85.04, and 204 - 85.04 =
  // 118.96.
  expect(await left()).toBe(118.96);
  expect(
    await mara('POST invoiceable_items', { item: { ...item, invoice_amount: 5, paid_amount: 118.97 } }),
  ).toMatchObject({ http: 422 });
  await mara('POST invoiceable_items', { item: { ...item, invoice_amount: 150, paid_amount: 118.96 } });
  // With its cost used up, the expense leaves the list.
  expect(await left()).toBeUndefined();
  // The item's own price of 150 takes the place of the 140.25 that was left, so in the end 250.25
  // is billed, more than the charge of 240.50.
  expect(await whereIs(id)).toMatchObject({ billed: 100.25, left: 150 });
  await bill(id, OPEN_FOR_KESTREL);
  expect(await whereIs(id)).toMatchObject({ billed: 250.25, left: 0, isDone: true });
  expect((await invoice(OPEN_FOR_KESTREL)).expense_cost).toBe(304);
});

it('says before what the client will read, and which recurring item charges already', async () => {
  edit(TRAIN, { project_id: projectId(1), client_id: clientId(1), notes: 'Jonas forgot his pass' });
  const ask = (id: number, about = {}) => mara(`GET expenses/${id}/candidate-invoices`, about);
  expect(await ask(TRAIN)).toMatchObject({ description: 'Jonas forgot his pass' });
  const about = { invoice: OPEN_FOR_KESTREL, description: 'Train to the harbour' };
  // A copy, because the records change in place and would otherwise be compared with themselves.
  const before = structuredClone(server.records.invoiceItems);
  expect(await ask(TRAIN, about)).toMatchObject({ lines: ['Train to the harbour'] });
  // The licence waits with a text of its own, which the description asked for doesn't replace.
  expect(await ask(LICENCE, about)).toMatchObject({ lines: ['Typeface licence for the trail signs'] });
  expect(server.records.invoiceItems).toEqual(before);
  expect(await ask(12)).toMatchObject({ recurring_item: 'Shop hosting' });

  // Sent without bill, which passes on nothing but an amount. The client then reads what was shown
  // before.
  await mara(`POST expenses/${TRAIN}/add-to-invoice/${OPEN_FOR_KESTREL}`, about);
  const { timers } = await mara<{ timers: InvoiceLine[] }>('GET invoice/1001');
  expect(timers.at(-1)!.invoice_notes ?? '').toBe('Train to the harbour');
});

it('names the vendor on invoices where neither a note nor the bank says more, also when a period is billed', async () => {
  // Only the project is set here; the preview still finds the client to bill.
  edit(TRAIN, { project_id: projectId(1), notes: null, vendor: 'Harbour Rail', kind: 'resale' });
  expect(await mara(`GET expenses/${TRAIN}/candidate-invoices`)).toMatchObject({ description: 'Harbour Rail' });
  const { clients } = await mara<BatchPreview>('GET invoices/batch/preview', { to: '2026-08-31' });
  expect(clients.flatMap(({ expenses }) => expenses.map(({ notes }) => notes))).toContain('Harbour Rail');
});

/**
 * The items of one expense that wait for an invoice.
 */
const waitingFor = async (id: number) => {
  const answer = await mara<{ invoiceable_items: InvoiceableItem[] }>('GET invoiceable_items');
  return answer.invoiceable_items.filter((item) => item.expense_id === id);
};

it('lets another client pay, once an expense was taken off its invoice and moved', async () => {
  edit(TRAIN, { project_id: projectId(1), client_id: clientId(1) });
  await bill(TRAIN, OPEN_FOR_KESTREL);
  await mara(`POST invoice-timer/${(await whereIs(TRAIN)).lines[0]!.item_id}/save`, { invoice_id: '' });
  // Goes through the route, unlike edit, because the waiting item has to move along with its
  // expense.
  await mara(`PATCH expenses/${TRAIN}`, { project_id: projectId(2), client_id: clientId(2) });
  expect(await waitingFor(TRAIN)).toMatchObject([{ project_id: projectId(2), invoice_amount: 86 }]);
  // Kestrel's invoice took this expense before, but it belongs to another client now.
  expect(await bill(TRAIN, OPEN_FOR_KESTREL)).toMatchObject({ http: 409 });
  expect(await bill(TRAIN, 12)).toMatchObject({ amount_added: 86 });
});

it('leaves nothing to bill of a deleted expense but what somebody wrote down', async () => {
  edit(TRAIN, { project_id: projectId(1), client_id: clientId(1) });
  await bill(TRAIN, OPEN_FOR_KESTREL);
  await mara(`POST invoice-timer/${(await whereIs(TRAIN)).lines[0]!.item_id}/save`, { invoice_id: '' });
  // The licence waits at 300 for a cost of 260, so its item says something that the expense
  // doesn't. The train's item merely repeats its expense and goes with it.
  for (const id of [TRAIN, LICENCE]) await mara(`DELETE expenses/${id}`);
  const { invoiceable_items } = await mara<{ invoiceable_items: InvoiceableItem[] }>('GET invoiceable_items');
  const descriptions = invoiceable_items.map((item) => item.description);
  expect(descriptions).toContain('Typeface licence for the trail signs');
  expect(descriptions).not.toContain('Train to the harbour shoot');
});

it('bills what waits on /invoiceable at the price that it has there', async () => {
  const waiting = async () => (await waitingFor(LICENCE)).map((item) => item.invoice_amount);
  // The price on the item counts, not the cost of 260.
  expect(await waiting()).toEqual([300]);
  expect(await whereIs(LICENCE)).toMatchObject({ billed: 0, left: 300 });
  await bill(LICENCE, OPEN_FOR_KESTREL, 100);
  // A portion makes the waiting item smaller, 300 - 100 = 200, and the last one removes it.
  expect(await waiting()).toEqual([200]);
  await bill(LICENCE, OPEN_FOR_KESTREL);
  expect(await waiting()).toEqual([]);
  expect(await whereIs(LICENCE)).toMatchObject({ billed: 300, left: 0, isDone: true });
});

// The invoices are listed by number, and their order is checked as well. A client whose bills
// another one pays is offered the payer's invoices.
it.each<[what: string, fields: Partial<ExpenseRow>, diagnostic: string | undefined, invoices: readonly string[]]>([
  ['its client', { client_id: clientId(2) }, undefined, ['1012', '1007', '1003']],
  ['who pays for its client', { client_id: clientId(3) }, undefined, ['1008', '1001']],
  ['the client of its project', { project_id: projectId(2) }, undefined, ['1012', '1007', '1003']],
  ['nobody', {}, 'Pick its project first', []],
  ['ourselves', { project_id: projectId(4) }, 'Studio website has no client', []],
  ['a client without an open invoice', { client_id: clientId(5) }, 'Create one first', []],
  ['no client, being a refund', { client_id: clientId(2), expense: -20.05 }, 'nothing to bill', []],
  ['no client, being a transfer', { client_id: clientId(2), kind: 'transfer' }, 'another kind', []],
])('offers the open invoices for %s, or says why there are none', async (_, fields, diagnostic, numbers) => {
  edit(TRAIN, fields);
  const answer = await mara<{ invoices: CandidateInvoice[]; diagnostic?: string }>(
    `GET expenses/${TRAIN}/candidate-invoices`,
  );
  expect(answer.invoices.map(({ invoice_id }) => invoice_id)).toEqual(numbers);
  if (diagnostic) expect(answer.diagnostic).toContain(diagnostic);
  else expect(answer.diagnostic).toBeUndefined();
  expect(await bill(TRAIN, 4)).toMatchObject({ http: 409 }); // paid, and another client's
});

it.each<[amount: number | string, http: number]>([
  [0, 422],
  ['0.00', 422],
  [-5, 422],
  [0.001, 422],
])('bills nothing for %s', async (amount, http) => {
  edit(TRAIN, { client_id: clientId(1) });
  expect(await bill(TRAIN, OPEN_FOR_KESTREL, amount)).toMatchObject({ http });
  expect(await whereIs(TRAIN)).toMatchObject({ billed: 0 });
});

// In each case something else already charges for the expense or stands in its place, and the
// answer has to name it.
it.each([
  ['was split already', 8, 'was split'],
  ['is billed', 4, 'invoice 1004'],
  ['waits with a price of its own', LICENCE, 'Typeface licence'],
  ['a recurring item charges for', 12, 'Shop hosting'],
])('never splits an expense that %s', async (_, id, reason) => {
  const count = server.records.expenses.length;
  const answer = await mara(`POST expenses/${id}/split`, { splits: [{ expense: 1 }, { expense: 2 }] });
  expect(answer).toMatchObject({ http: 409, message: expect.stringContaining(reason) });
  // Once split, an expense can't be billed as a whole either; its parts are billed instead.
  expect(await bill(8, 3)).toMatchObject({ http: 409 });
  // A refusal must come before any part is made.
  expect(server.records.expenses).toHaveLength(count);
});
