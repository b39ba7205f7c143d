/*
 * Holds the list, its cards, the client summary, the monthly graph and the batch preview against
 * each other and against fixed amounts, so that a figure can't drift in one place alone. All tests
 * share one server whose clock stands at 10 November 2026. The test that bills a waiting item
 * changes these shared records, so it comes after those that count on the amounts as they start
 * out.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { invoiceAmount } from '#core/lib/invoices/invoiceTotal.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { BatchPreview } from '#core/records/batchInvoice.ts';
import type { Invoice, InvoiceStatus } from '#core/records/invoice.ts';
import type { ClientInvoices, InvoiceGraph, YearTotal } from '#core/records/invoiceReport.ts';
import { testClock } from '../../clock.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
let mara: Ask;
beforeAll(async () => {
  server = await startSandbox({ clock: testClock('2026-11-10T12:00:00Z') });
  mara = await signIn(server, 1);
});
afterAll(() => server.close());

interface Summary {
  readonly invoice_years: readonly { readonly year: number }[];
  readonly summary: readonly ClientInvoices[];
}
/**
 * The cards come as one field for each status, such as `open_invoice_count`, holding a total for
 * each year.
 */
type Cards = Record<`${InvoiceStatus}_invoice_count`, readonly YearTotal[]>;

const graphOf = async (startDate: string, endDate: string) =>
  (await mara<{ data: InvoiceGraph }>('GET invoice_graph_data', { startDate, endDate })).data;
/**
 * The page size has to cover all matching invoices, or the sums below would miss some. Filters are
 * spread last and can replace it.
 */
const listOf = (filters: Readonly<Record<string, string>>) =>
  mara<Cards & { readonly invoices: readonly Invoice[] }>('GET invoices', { pageSize: '50', ...filters });
const sum = (invoices: readonly Invoice[]) => addAmounts(invoices.map(invoiceAmount));

it.each([
  ['2026', 'open', 3720],
  ['2026', 'sent', 5900.15], // with the fee of 1009
  ['2026', 'paid', 1838.5],
  ['2026', 'voided', 480],
  ['2025', 'paid', 960],
] as const)('list, cards and summary agree on what is billed in %s and %s: $%f', async (year, status, amount) => {
  // What is left of the answer without its invoices holds the cards.
  const { invoices, ...cards } = await listOf({ tab: year, status });
  const { summary } = await mara<Summary>('GET invoice_summary');
  const inYear = (totals: readonly YearTotal[]) => totals.filter((total) => total.year === Number(year));
  const shown = summary.flatMap(({ details }) =>
    details.filter((row) => row.status === status && row.date!.startsWith(year)),
  );
  // The same amount by four routes: the listed invoices, the cards, the clients' totals by year,
  // and the single rows under each client.
  expect([
    sum(invoices),
    addAmounts(inYear(cards[`${status}_invoice_count`]).map((total) => total.total_amount)),
    addAmounts(summary.flatMap((row) => inYear(row.summary[status]).map((total) => total.total_amount))),
    addAmounts(shown.map((row) => row.amount)),
  ]).toEqual([amount, amount, amount, amount]);
});

// The months fit the table above: 7800.15 and 3658.50 make 11458.65, which is 2026's open, sent
// and paid together. Voided invoices count in neither.
it.each([
  ['2026-11', 7800.15, 0],
  ['2026-10', 3658.5, 1838.5],
  ['2025-12', 960, 960],
])('list and graph agree on the month %s: $%f billed, $%f of it paid', async (month, total, paid) => {
  // The month filter takes a plain number, so a "09" would become "9".
  const filters = { tab: month.slice(0, 4), month: String(Number(month.slice(5))) };
  const billed = (await listOf(filters)).invoices.filter(({ status }) => status !== 'voided');
  // Asked from the 10th to the 20th, the graph still has to answer for the whole month.
  const { total_billable, paid_billable } = await graphOf(`${month}-10`, `${month}-20`);
  expect([sum(billed), total_billable]).toEqual([total, { [month]: total }]);
  expect([sum(billed.filter(({ status }) => status === 'paid')), paid_billable[month] ?? 0]).toEqual([paid, paid]);
});

it("a client's profit is that of its rows in the list, and who pays for others is there to head them", async () => {
  const { invoices } = await listOf({});
  const { summary, invoice_years } = await mara<Summary>('GET invoice_summary', { page: '0', pageSize: '2' });
  const billing = invoices.filter(({ status }) => status !== 'voided');
  // Profit is the total less what workers are paid and what expenses cost. The fee isn't in
  // `total`, so it doesn't count as profit.
  const costs = billing.flatMap(({ user_payable, expense_cost }) => [user_payable, expense_cost!]);
  expect(addAmounts(billing.map(({ expense_cost }) => expense_cost!))).toBe(348.5);
  expect(addAmounts(summary.map(({ profits }) => profits['all']!))).toBe(
    addAmounts([...billing.map(({ total }) => total), -addAmounts(costs)]),
  );
  expect(invoice_years).toEqual([{ year: 2026 }, { year: 2025 }]);
  const ids = summary.map(({ client }) => client.id);
  // A client billed through another names it here, and that other must have a row of its own.
  // Clients without one add nothing.
  expect(ids).toEqual(expect.arrayContaining(summary.flatMap(({ client }) => client.billable_client_id ?? [])));
});

// The preview's `timer_amount` leaves things out, so they are added by hand: for October, 1810 of
// time and 480 of things make the graph's 2290.
it.each([
  ['2026-09-30', 1520, 0],
  ['2026-10-31', 2290, 480],
  ['2026-11-30', 4190, 175],
])('until %s $%f wait: what the wizard would bill for the month, and $%f for things', async (end, waiting, things) => {
  const month = end.slice(0, 7);
  const { clients } = await mara<BatchPreview>('GET invoices/batch/preview', { from: `${month}-01`, to: end });
  const { non_invoiced_amounts } = await graphOf('2026-08-31', end);
  expect([non_invoiced_amounts[month], addAmounts([...clients.map((row) => row.timer_amount), things])]).toEqual([
    waiting,
    waiting,
  ]);
});

it('what waits is billed once it stands on an invoice, and costs the same', async () => {
  const before = await graphOf('2026-11-01', '2026-11-30');
  const waiting = server.records.invoiceItems.find((row) => row.invoice_id === null && row.date.startsWith('2026-11'))!;
  const { invoice_id } = await mara<{ invoice_id: string }>('POST get_invoice_id');
  // An item knows only its project, and the client is found through that.
  const client = server.records.projects.find(({ id }) => id === waiting.project_id)!.client_id;
  await mara('POST invoice/create', { client, invoice_id, timers: [waiting.id], start: null, end: null });
  // The amount moves from one figure to the other and the rest stays: an item of 175 would turn
  // 4190 into 4015 and 7800.15 into 7975.15.
  expect(await graphOf('2026-11-01', '2026-11-30')).toEqual({
    ...before,
    non_invoiced_amounts: { '2026-11': 4190 - waiting.amount },
    total_billable: { '2026-11': addAmounts([7800.15, waiting.amount]) },
  });
});

// User 4 is a member and is refused by role. The last case comes from an owner, so only the
// thirteenth month can be the reason.
it.each([
  ['the summary to a member', 4, 'GET invoice_summary', {}, 403],
  ['the graph to a member', 4, 'GET invoice_graph_data', { startDate: '2026-01-01', endDate: '2026-02-01' }, 403],
  ['what is no day', 1, 'GET invoice_graph_data', { startDate: '2026-13-01', endDate: '2026-02-01' }, 422],
])('refuses %s', async (_, user, request, sent, http) => {
  expect(await (await signIn(server, user))(request, sent)).toMatchObject({ http });
});
