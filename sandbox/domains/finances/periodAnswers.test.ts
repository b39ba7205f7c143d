/*
 * Checks the four finance answers about a period, with a fresh sandbox per test. Where it can, it
 * compares them with other routes, such as expenses, the invoice graph and payable timers, so that
 * two pages can't drift apart; fixed numbers cover the projection, break-even and the costs of one
 * client. A test may change the server's records, since the next one starts anew. Clock and zone
 * are fixed, and expected amounts depend on both.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { totalEarned } from '#core/lib/earnedAmount.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { BatchPreview } from '#core/records/batchInvoice.ts';
import type { ExpenseTotals } from '#core/records/expense.ts';
import type { BreakEven, MoneyFlow, MonthlyPnl, MonthPace } from '#core/records/finances.ts';
import type { InvoiceGraph } from '#core/records/invoiceReport.ts';
import type { Profit } from '#core/records/moneyReports.ts';
import type { Timer } from '#core/records/timer.ts';
import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';
import { testClock } from '../../clock.ts';
import { clientId, SECOND_COMPANY } from '../../demoIds.ts';
import { change } from '../../rows.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
let mara: Ask;
beforeEach(async () => {
  // Noon UTC on 3 December is already 1:00 on the 4th in Auckland, so a day taken from UTC instead
  // of this zone would show up in days_elapsed and in the 90-day window.
  server = await startSandbox({ clock: testClock('2026-12-03T12:00:00Z'), zone: 'Pacific/Auckland' });
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

const pnl = (sent: object, ask = mara) => ask<MonthlyPnl>('GET finances/monthly-pnl', { ...sent });
const flow = (sent: object, ask = mara) => ask<MoneyFlow>('GET finances/wheres-the-money', { ...sent });

it.each([
  ['2026-10', 31],
  ['2026-11', 30],
  ['2026-12', 31],
])('says of %s what the other pages say', async (month, days) => {
  const [expense] = server.records.expenses;
  // A refund on the month's very last day: it is lost if the end of the period is exclusive, and
  // it must lower the costs as well as appear under refunds.
  server.records.expenses.push({
    ...expense!,
    id: 900,
    report_at: `${month}-${days}`,
    expense: -20.05,
    kind: 'resale',
  });
  const [startDate, endDate] = [`${month}-01`, `${month}-${days}`];
  const { totals } = await mara<{ totals: ExpenseTotals }>('GET expenses', { from: startDate, to: endDate });
  const { data } = await mara<{ data: InvoiceGraph }>('GET invoice_graph_data', { startDate, endDate });
  // Rebuilds what workers are owed from the payable timers and what is left to pay on timesheet
  // payments. For a month the payments are narrowed by payed_at here, on top of the period sent.
  const owed = async (period: object, days = '') => {
    type Payable = { timers: Timer[]; payments: TimesheetPayment[] };
    const { timers, payments } = await mara<Payable>('POST payable-timers', { ...period });
    return addAmounts([
      totalEarned(timers),
      ...payments.filter(({ payed_at }) => payed_at!.startsWith(days)).map(({ left_amount }) => left_amount),
    ]);
  };
  const profits = await mara<{ totals: Profit }>('GET reports/profit-per-project', { from: startDate, to: endDate });

  const money = await flow({ month });
  expect(money).toMatchObject({
    period: { month, start: startDate, end: endDate },
    expenses: totals.by_kind!.real_cost,
    owner_draw: totals.by_kind!.owner_draw,
    invoiced: data.total_billable[month] ?? 0,
    worker_cost: data.labor_cost[month],
    worker_unpaid_all_time: await owed({ anytime: true }),
    worker_unpaid_period: await owed({ start: startDate, end: endDate }, month),
    deltas: { not_yet_invoiced: data.non_invoiced_amounts[month] },
  });
  // Also what clients without a project paid for.
  expect(profits.totals).toMatchObject({ invoiced_revenue: money.invoiced, labor_cost: money.worker_cost });
  // The second page has to agree with the first on revenue, costs and unbilled work, so a change
  // to only one of them fails here.
  const result = await pnl({ month });
  expect(result).toMatchObject({
    revenue: money.invoiced,
    invoice_count: money.invoiced_count,
    uninvoiced_timers: { total: money.deltas.not_yet_invoiced },
    refunds: { count: 1, total: 20.05 },
    costs: { total: money.expenses },
    net_profit: addAmounts([money.invoiced, -money.expenses!]),
  });
  // Apart from total, the costs are split by kind. Both the kinds and the listed rows have to add
  // up to it, refunds included as negative amounts.
  const { total, ...byKind } = result.costs;
  expect(addAmounts(Object.values(byKind))).toBe(total);
  expect(addAmounts(result.detail_rows.map(({ amount }) => amount))).toBe(total);
});

it('counts work as earned in its own month, billed or not', async () => {
  const before = await flow({ month: '2026-11' });
  const period = { from: '2026-11-01', to: '2026-11-30' };
  const { clients } = await mara<BatchPreview>('GET invoices/batch/preview', period);
  const client_ids = clients.map((row) => row.client_id);
  // Billing moves work out of not_yet_invoiced but leaves earned alone, as that counts billed and
  // unbilled work alike.
  expect(await mara('POST invoices/batch/create', { ...period, client_ids })).toMatchObject({ http: 200 });
  const after = await flow({ month: '2026-11' });
  expect(after.earned).toBe(before.earned);
  const billed = addAmounts(clients.map((row) => row.timer_amount));
  // Without this an empty preview could let the test pass with nothing billed.
  expect(billed).toBeGreaterThan(0);
  expect(after.deltas.not_yet_invoiced).toBe(addAmounts([before.deltas.not_yet_invoiced, -billed]));
});

it('gives a client the invoices for its work and what was spent on it, and shares out no overhead', async () => {
  const month = '2026-11';
  const [all, ...own] = await Promise.all([
    pnl({ month }),
    ...server.records.clients.map(({ id }) => pnl({ month, client_id: id })),
  ]);
  const sum = (of: (one: MonthlyPnl) => number | null) => addAmounts(own.map(of));
  // The clients' shares have to add up to the company's revenue and unbilled work. Costs aren't
  // compared that way, as overhead belongs to no client.
  expect(sum(({ revenue }) => revenue)).toBe(all.revenue);
  expect(sum(({ uninvoiced_timers }) => uninvoiced_timers!.total)).toBe(all.uninvoiced_timers!.total);
  expect(await pnl({ month, client_id: clientId(1) })).toMatchObject({
    costs: { labor: 480, resale: 260, total: 740 },
  });
  expect(await pnl({ month, client_id: 'gone' })).toMatchObject({ http: 404 });
});

it('sees a month grow as fast as it has so far, drafts left out, and another one as it ended', async () => {
  const pace = (sent: object) => mara<MonthPace>('GET finances/this-month', { ...sent });
  // Four of 31 days have begun: 4080.15 / 4 × 31 = 31621.16. Against 3658.5 that is 8.64 times as
  // much, a rise of 764%.
  expect(await pace({})).toMatchObject({
    this_month: { label: 'December 2026', total: 4080.15, invoice_count: 4, days_elapsed: 4, days_in_month: 31 },
    last_month: { label: 'November 2026', total: 3658.5 },
    last_year: { label: 'December 2025', total: 960 },
    pace: { projected_this_month: 31_621.16, vs_last_pct: 764, vs_last_year_pct: 3194 },
  });
  // A finished month is its own projection, and with nothing billed in October there is no
  // percentage to give.
  expect(await pace({ month: '2026-11' })).toMatchObject({
    this_month: { days_elapsed: 30, days_in_month: 30 },
    pace: { projected_this_month: 3658.5, vs_last_pct: null },
  });
});

it('sets a third of the last 90 days of overhead against what recurs each month', async () => {
  const [expense] = server.records.expenses;
  // The 90 days up to 4 December begin on 6 September, so the 1000 of the day before drops out, as
  // does the expense without a kind: (600 + 300) / 3 = 300.
  server.records.expenses = [
    { ...expense!, id: 1, kind: 'overhead', report_at: '2026-09-05', expense: 1000 },
    { ...expense!, id: 2, kind: 'overhead', report_at: '2026-09-06', expense: 600 },
    { ...expense!, id: 3, kind: 'overhead', report_at: '2026-12-04', expense: 300 },
    { ...expense!, id: 4, kind: null, report_at: '2026-12-04', expense: 90 },
  ];
  const [item] = server.records.recurringItems;
  change(server.records.recurringItems, item!, { is_active: false });
  expect(await mara<BreakEven>('GET finances/break-even')).toMatchObject({
    monthly_overhead: 300,
    monthly_recurring_revenue: 145,
    surplus: -155,
    covered: false,
  });
});

it.each([
  ['this-month', { this_month: { total: 0, invoice_count: 0 }, pace: { projected_this_month: 0, vs_last_pct: null } }],
  ['break-even', { monthly_overhead: 0, monthly_recurring_revenue: 0, surplus: 0, covered: true }],
  ['monthly-pnl', { revenue: 0, uninvoiced_timers: { count: 0 }, costs: { total: 0 }, net_profit: 0, detail_rows: [] }],
  ['wheres-the-money', { earned: 0, invoiced: 0, collected: 0, outstanding: 0, worker_unpaid_all_time: 0 }],
])('answers "%s" with zeros in a company without data, and to owners alone', async (question, zeros) => {
  const { users } = server.records;
  // Moves the signed-in user to a company without data; the same session then gets that company's
  // answers.
  change(
    users,
    users.find(({ id }) => id === 1)!,
    { current_company_id: SECOND_COMPANY },
  );
  expect(await mara(`GET finances/${question}`)).toMatchObject({ http: 200, ...zeros });
  expect(await mara(`GET finances/${question}`, { month: '2026-13' })).toMatchObject({ http: 422 });
  expect(await (await signIn(server, 4))(`GET finances/${question}`)).toMatchObject({ http: 403 });
});
