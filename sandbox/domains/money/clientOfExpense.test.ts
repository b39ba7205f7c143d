/*
 * Checks who is asked to pay for an expense: the client of its project, or the expense's own
 * client while it has no project. The tests move an expense, its project or its invoice through
 * requests, then mostly ask payerOf, which compares the invoice preview, the waiting items and the
 * monthly costs. bill puts the expense on an invoice and returns that, so that a test can void,
 * delete or reopen it. Each test starts a sandbox of its own, so changes made straight to
 * server.records end with it.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { addAmounts } from '#core/lib/money.ts';
import type { BatchPreview, BatchResult } from '#core/records/batchInvoice.ts';
import type { CandidateInvoice, Expense } from '#core/records/expense.ts';
import type { MonthlyPnl } from '#core/records/finances.ts';
import type { Invoice, InvoiceableItem, InvoiceLine, RecurringItem } from '#core/records/invoice.ts';
import type { ProjectProfit } from '#core/records/moneyReports.ts';
import type { Timer } from '#core/records/timer.ts';
import { testClock } from '../../clock.ts';
import { clientId, projectId, SECOND_COMPANY } from '../../demoIds.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';
import { newItem } from '../invoices/newItem.ts';

let server: Sandbox;
let mara: Ask; // an owner
beforeEach(async () => {
  server = await startSandbox({ clock: testClock('2026-08-05 12:00:00Z') });
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

/**
 * At the start TRAILS belongs to KESTREL and SHOP to BIRCH. Tests that send only a project_id
 * count on these pairs.
 */
const [KESTREL, BIRCH] = [clientId(1), clientId(2)];
const [TRAILS, SHOP] = [projectId(1), projectId(2)];
const JULY = { from: '2026-07-01', to: '2026-07-31' };
/**
 * The helpers find the expense and its lines by this text, so whatever a test adds has to carry it
 * to be seen.
 */
const SIGNS = 'Posts for the trail signs';

async function spend(fields: object): Promise<Expense['id']> {
  // The fields of a test come last and replace these. bill expects a line of 75 dollars, so an
  // expense that goes through it keeps this amount.
  const sent = { expense: 75, report_at: '2026-07-10', notes: SIGNS, kind: 'resale', ...fields };
  return (await mara<{ expense: Expense }>('POST expenses', sent)).expense.id;
}
const preview = async () => (await mara<BatchPreview>('GET invoices/batch/preview', JULY)).clients;

/** Whom the next invoices and the list of what waits ask to pay, and in whose costs it is. They never differ. */
async function payerOf(id: Expense['id']): Promise<string | undefined> {
  const billed = (await preview()).filter(({ expenses }) => expenses.some(({ notes }) => notes === SIGNS));
  // With nobody to pay, payer is undefined, and the checks below then demand that neither client
  // has the costs.
  const [payer, ...others] = billed.map(({ client_id }) => client_id);
  expect(others).toEqual([]);
  const { timers } = await mara<{ timers: Timer[] }>('POST invoiceable-timers', { start: JULY.from, end: JULY.to });
  // This holds for items that already exist; an expense with none in the list passes here
  // unchecked.
  for (const item of timers.filter(({ notes }) => notes === SIGNS)) expect(item.client_id).toBe(payer);
  for (const client_id of [KESTREL, BIRCH]) {
    // Both clients are asked, so a cost that shows up with the wrong one fails as well as one that
    // is missing. The expense's day has to lie in this month.
    const { detail_rows } = await mara<MonthlyPnl>('GET finances/monthly-pnl', { month: '2026-07', client_id });
    expect(detail_rows.some((row) => row.id === id)).toBe(client_id === payer);
  }
  return payer;
}

/** Bills a client with this expense and the time of the month. */
async function bill(client: string): Promise<Invoice> {
  const { expenses } = (await preview()).find(({ client_id }) => client_id === client)!;
  const ids = expenses.flatMap(({ id, notes }) => (notes === SIGNS ? [id] : []));
  const chosen = { client_ids: [client], expense_ids_by_client: { [client]: ids } };
  await mara<BatchResult>('POST invoices/batch/create', { ...JULY, ...chosen });
  // The batch was for one client, so the invoice added last is the new one. Its invoice_id is the
  // number to read it by; changing its status takes its id instead.
  const { invoice_id } = server.records.invoices.at(-1)!;
  const { invoice, timers } = await mara<{ invoice: Invoice; timers: InvoiceLine[] }>(`GET invoice/${invoice_id}`);
  const line = timers.find(({ invoice_notes }) => invoice_notes === SIGNS);
  expect(line).toMatchObject({ client_rate: 75, client_name: client === KESTREL ? 'Kestrel Outdoors' : 'Birch & Co' });
  return invoice;
}

it('asks the client of its project to pay for an expense, else its own, until it is billed', async () => {
  const id = await spend({ client_id: KESTREL });
  expect(await payerOf(id)).toBe(KESTREL);
  const { id: invoice } = await bill(KESTREL);
  expect((await preview()).flatMap(({ expenses }) => expenses.map(({ notes }) => notes))).not.toContain(SIGNS);
  // A voided invoice gives its lines back: billingOfExpense counts them as waiting again.
  await mara(`PUT invoices/${invoice}`, { status: 'voided' });
  expect(await payerOf(id)).toBe(KESTREL);

  await mara(`PATCH expenses/${id}`, { project_id: SHOP, client_id: BIRCH });
  expect(await payerOf(id)).toBe(BIRCH);
  await mara(`PATCH expenses/${id}`, { project_id: '', client_id: KESTREL }); // "Undo"
  expect(await payerOf(id)).toBe(KESTREL);

  await mara(`PATCH expenses/${id}`, { project_id: TRAILS });
  await mara(`PUT projects/${TRAILS}`, { client_id: BIRCH });
  expect(await payerOf(id)).toBe(BIRCH);
  const { invoices } = await mara<{ invoices: CandidateInvoice[] }>(`GET expenses/${id}/candidate-invoices`);
  expect(invoices.map(({ invoice_id }) => invoice_id)).toEqual(['1012', '1007', '1003']);
  await bill(BIRCH);
});

// Each row frees the billed line in another way: free builds the request from the id of the
// invoice or of the line, and fields is its body.
it.each<
  [
    how: string,
    free: (id: Invoice['id'], line: InvoiceableItem['id']) => string,
    fields: Readonly<Record<string, string>>,
  ]
>([
  ['voided', (id) => `PUT invoices/${id}`, { status: 'voided' }],
  ['deleted', (id) => `DELETE invoices/${id}`, {}],
  ['corrected', (_, line) => `POST invoice-timer/${line}/save`, { invoice_id: '' }],
])('asks its present client, once the invoice that had it is %s', async (_, free, fields) => {
  const id = await spend({ project_id: TRAILS });
  const invoice = await bill(KESTREL);
  // changeExpense passes over billed lines, so this one still has TRAILS when it is freed. BIRCH
  // must come out all the same.
  await mara(`PATCH expenses/${id}`, { project_id: SHOP });
  const line = server.records.invoiceItems.find(({ expense_id }) => expense_id === id)!;
  await mara(free(invoice.id, line.id), fields);
  expect(await payerOf(id)).toBe(BIRCH);
  await mara(`PATCH expenses/${id}`, { project_id: '', client_id: KESTREL });
  expect(await payerOf(id)).toBe(KESTREL);
});

it('asks its present client for a charge, also once its recurring item went to another one', async () => {
  await mara('PUT update_recurring_items/2', { project_id: projectId(3), cost: 100, description: 'Map tiles' });
  await mara('PATCH expenses/13', { project_id: SHOP });
  // Voiding comes last: what invoice 4 holds is still billed while the expense moves, and has to
  // turn up under SHOP afterwards.
  await mara('PUT invoices/4', { status: 'voided' });
  const { invoiceable_items } = await mara<{ invoiceable_items: InvoiceableItem[] }>('GET invoiceable_items');
  expect(invoiceable_items).toContainEqual(expect.objectContaining({ expense_id: 13, project_id: SHOP }));
});

it('asks its present client, once a deleted item comes back', async () => {
  const id = await spend({ project_id: TRAILS });
  // The item names TRAILS, as a copy kept from before the deletion would. By the time it is sent
  // the expense has no project, and its own client counts.
  const item = { project_id: TRAILS, expense_id: id, description: SIGNS, invoice_amount: 75, date: '2026-07-10' };
  await mara(`PATCH expenses/${id}`, { project_id: '', client_id: BIRCH });
  expect(await mara('POST invoiceable_items', { item })).toMatchObject({ http: 200 });
  expect(await payerOf(id)).toBe(BIRCH);
});

it('leaves a voided invoice as it was, once that is reopened', async () => {
  const id = await spend({ project_id: TRAILS });
  const { id: invoice, invoice_id } = await bill(KESTREL);
  await mara(`PATCH expenses/${id}`, { project_id: SHOP });
  // One after the other, as the invoice has to be voided before it can be reopened. Neither step
  // may move its line to SHOP.
  for (const status of ['voided', 'open']) await mara(`PUT invoices/${invoice}`, { status });
  const { timers } = await mara<{ timers: InvoiceLine[] }>(`GET invoice/${invoice_id}`);
  expect(timers.find(({ invoice_notes }) => invoice_notes === SIGNS)).toMatchObject({ project_id: TRAILS });
});

it('lets a recurring item go along with the expense that it pays back', async () => {
  const monthly = async () =>
    (await preview()).flatMap((row) =>
      row.recurring_items.flatMap(({ description }) => (description?.startsWith('Map tiles') ? [row.client_id] : [])),
    );
  // Charges already made from recurring items go, so that the preview shows what the recurring
  // items themselves bring.
  server.records.invoiceItems = server.records.invoiceItems.filter(({ recurring_item_id }) => !recurring_item_id);
  expect(await monthly()).toEqual([KESTREL]);
  await mara('PATCH expenses/13', { project_id: SHOP, client_id: BIRCH });
  expect(await monthly()).toEqual([BIRCH]);

  // Nobody's for a while, then sorted by the rule of its vendor.
  await mara('PATCH expenses/13', { kind: '', project_id: '', client_id: '' });
  // Expense 3 gets this vendor because the rule made from it goes by the vendor; applied_to 1 then
  // means that one expense took over its sorting.
  const { expenses } = server.records;
  server.records.expenses = expenses.map((row) => (row.id === 3 ? { ...row, vendor: 'Contourbase' } : row));
  expect(await mara('POST expenses/3/save-as-rule')).toMatchObject({ applied_to: 1 });
  expect(await monthly()).toEqual([KESTREL]);
});

it('asks the former client again for what bills an expense, once that has no project again', async () => {
  const expense = await spend({ kind: '' });
  const terms = { project_id: TRAILS, description: SIGNS, cost: 25, amortizes_expense_id: expense };
  const { recurring_items } = await mara<{ recurring_items: RecurringItem }>('POST store_recurring_items', terms);
  await mara('POST recurring_items/add_timers', { recurring_item_ids: [recurring_items.id] });
  // With the 25 dollars charged by the recurring item, these 50 use up the 75 of the expense.
  const item = { project_id: TRAILS, expense_id: expense, description: SIGNS, invoice_amount: 50 };
  await mara('POST invoiceable_items', { item });
  const projects = async () => {
    const items = await mara<{ invoiceable_items: InvoiceableItem[] }>('GET invoiceable_items');
    const recurring = await mara<{ recurring_items: RecurringItem[] }>('GET recurring_items');
    const rows = [...items.invoiceable_items, ...recurring.recurring_items];
    return rows.flatMap(({ description, project_id }) => (description === SIGNS ? [project_id] : []));
  };
  // On the way to SHOP, changeExpense notes TRAILS as own_project_id on what bills the expense,
  // since the expense had no project before. On the way back it finds no project on the expense
  // and takes that note, so TRAILS returns for the charge, the item and the recurring item alike.
  for (const [project_id, place] of [
    [SHOP, SHOP],
    ['', TRAILS], // "Undo"
  ]) {
    await mara(`PATCH expenses/${expense}`, { project_id });
    expect(await projects()).toEqual([place, place, place]);
  }
});

it('lists what waits without a project, brings it back once deleted, and bills its client; no other company’s is there', async () => {
  const waiting = async () => {
    const { invoiceable_items } = await mara<{ invoiceable_items: InvoiceableItem[] }>('GET invoiceable_items');
    return invoiceable_items.filter(({ project_id }) => !project_id);
  };
  const [own, foreign] = [await spend({ client_id: KESTREL }), await spend({ client_id: KESTREL })];
  const { expenses } = server.records;
  server.records.expenses = expenses.map((row) => (row.id === foreign ? { ...row, company_id: SECOND_COMPANY } : row));
  for (const expense_id of [own, foreign, null]) {
    // Without a project, an item leads to a company and a client through its expense alone. So the
    // one of the other company and the one without an expense must stay out of the list.
    newItem({ description: SIGNS, amount: 75, date: '2026-07-10', expense_id }, server.records);
  }
  const [item, ...others] = await waiting();
  expect(others).toEqual([]);
  expect(item).toMatchObject({ expense_id: own, project_id: '', client_id: KESTREL });
  expect(await mara(`DELETE invoiceable_items/${item!.id}`)).toMatchObject({ http: 200 });
  expect(await waiting()).toEqual([]);
  expect(await mara('POST invoiceable_items', { item })).toMatchObject({ http: 200 });
  const [again] = await waiting();
  expect(again).toMatchObject({ expense_id: own, invoice_amount: 75, client_id: KESTREL });
  const invoice = (client: string) => mara('POST invoice/create', { client, invoice_id: '1013', timers: [again!.id] });
  // A refused attempt may not use up the number: the next one takes 1013 again.
  expect(await invoice(BIRCH)).toMatchObject({ http: 409 });
  expect(await invoice(KESTREL)).toMatchObject({ http: 200, invoice_id: '1013' });
});

it('counts a client’s costs without a project in its own row, so that its rows add up to its month', async () => {
  await spend({ client_id: KESTREL });
  await spend({ client_id: KESTREL, project_id: TRAILS, expense: 20 });
  const { rows } = await mara<{ rows: ProjectProfit[] }>('GET reports/profit-per-project', JULY);
  expect(rows).toContainEqual(
    expect.objectContaining({ client_name: 'Kestrel Outdoors', project_name: null, expense_cost: 75 }),
  );
  for (const [client_id, name] of [
    [KESTREL, 'Kestrel Outdoors'],
    [BIRCH, 'Birch & Co'],
  ]) {
    const month = await mara<MonthlyPnl>('GET finances/monthly-pnl', { month: '2026-07', client_id });
    const its = rows.filter(({ client_name }) => client_name === name);
    // The rows of both clients are summed, also of the one that got no new expense, and must match
    // the month exactly.
    expect(addAmounts(its.map(({ expense_cost }) => expense_cost!))).toBe(month.costs.total);
    expect(addAmounts(its.map(({ invoiced_revenue }) => invoiced_revenue!))).toBe(month.revenue);
  }
});

it('asks the new client for what a voided invoice had of the former one, which stays as it was when it is reopened', async () => {
  const id = await spend({ project_id: TRAILS });
  const { id: invoice, invoice_id } = await bill(KESTREL);
  const lines = async () => (await mara<{ timers: InvoiceLine[] }>(`GET invoice/${invoice_id}`)).timers;
  const before = await lines();
  await mara(`PATCH expenses/${id}`, { project_id: '', client_id: '' }); // as after another import
  await mara(`PUT invoices/${invoice}`, { status: 'voided' });
  await mara(`PATCH expenses/${id}`, { project_id: SHOP, client_id: BIRCH });
  expect(await payerOf(id)).toBe(BIRCH);
  await mara(`PUT invoices/${invoice}`, { status: 'open' });
  // All lines are compared with those read before the expense moved, so a trace of SHOP or BIRCH
  // on the invoice fails.
  expect(await lines()).toEqual(before);
  await mara(`PUT invoices/${invoice}`, { status: 'voided' });
  // Voided again, the old line counts as waiting; bill itself checks that the new invoice asks
  // BIRCH for the full 75.
  await bill(BIRCH);
});
