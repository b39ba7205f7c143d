/*
 * Renders the answers about months inside the app and compares the text on screen with what their
 * payloads should give. The service is mocked, so each test decides what the server says and when.
 * Small builders supply complete payloads, and a test overrides just the fields it is about. The
 * clock is set to December 2026, which makes November the last month in the controls.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { MoneyFlow, MonthlyPnl, MonthPace } from '#core/records/finances.ts';
import { getMonthlyPnl } from '#core/services/finances.ts';
import type { AppState } from '#core/store/state.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleClient } from '#testing/samples/client.ts';
import { textOnScreen } from '#testing/textOnScreen.ts';
import { BreakEvenAnswer } from './BreakEvenAnswer.tsx';
import { MoneyFlowAnswer } from './MoneyFlowAnswer.tsx';
import { MonthlyPnlAnswer } from './MonthlyPnlAnswer.tsx';
import { ThisMonthAnswer } from './ThisMonthAnswer.tsx';

// Replaces the whole module, so a function that the answers import from it has to be named here
// too.
vi.mock('#core/services/finances.ts', () => ({ getMonthlyPnl: vi.fn(), getMoneyFlow: vi.fn() }));
const server = vi.mocked(getMonthlyPnl);
type Answer = Awaited<ReturnType<typeof getMonthlyPnl>>;

/**
 * Ends on the 30th whatever the month; the tests match on the month itself.
 */
const period = (month: string) => ({ month, start: `${month}-01`, end: `${month}-30` });
/**
 * The costs add up, 480 + 64.2 = 544.2, and 1500 − 544.2 gives the 955.8 that the first test
 * passes in. The profit is not derived, though, so a test can pass another one. `more` is spread
 * last and wins.
 */
const pnl = (month: string, net_profit: number, more: Partial<MonthlyPnl> = {}) => ({
  success: true as const,
  period: period(month),
  revenue: 1500,
  invoice_count: 1,
  costs: { overhead: 0, labor: 480, resale: 0, pass_through: 0, untagged: 64.2, total: 544.2 },
  owner_draw: 0,
  net_profit,
  detail_rows: [],
  ...more,
});
const state: Partial<AppState> = {
  clients: [sampleClient({ id: 'k', name: 'Kestrel' }), sampleClient({ id: 'b', name: 'Birch & Co' })],
};
const shown = () => textOnScreen(document.body);
/**
 * Reduces each call to its month and client, leaving out the counter and the abort signal that are
 * sent along.
 */
const asked = () => server.mock.calls.map(([choice]) => [choice?.month, choice?.client_id]);

beforeEach(() => {
  // Without fake timers this mocks the date alone, so waiting for the screen still works.
  vi.setSystemTime('2026-12-03T12:00:00');
  server.mockReset();
  // Vitest runs a function returned from beforeEach after the test, which brings the real clock
  // back.
  return () => vi.useRealTimers();
});

test('a refused month or client is told, and neither figures nor controls are left under its name', async () => {
  const { user } = renderInApp(<MonthlyPnlAnswer payload={pnl('2026-12', 955.8)} initialMonth="" />, { state });
  const [month, client] = ['Month of these figures', 'Client'].map((name) => screen.getByLabelText(name)) as [
    HTMLSelectElement,
    HTMLSelectElement,
  ];

  let finish: (answer: Answer) => void = () => undefined;
  // Keeps the request open until `finish` is called, so that the state in between can be checked.
  server.mockReturnValueOnce(new Promise((resolve) => (finish = resolve)));
  await user.selectOptions(client, 'Kestrel');
  // While the request runs, both controls are locked and the old figures are not yet labelled with
  // the new client.
  expect([month.disabled, client.disabled]).toEqual([true, true]);
  expect(shown()).not.toContain('filtered to');
  // `act` lets React apply the answer before the next check.
  await act(async () => finish(pnl('2026-12', -20.5)));
  expect(shown()).toMatch(/Period: 2026-12 .* · filtered to Kestrel.*Net profit ?\$-20.50/);

  server.mockResolvedValueOnce({ success: false, message: 'Busy' });
  await user.selectOptions(month, 'Last month (Nov 2026)');
  await screen.findByText("Couldn't load Nov 2026 for Kestrel. Busy. You still see Dec 2026 for Kestrel.");
  // Both controls return to what the figures are about, rather than keep the month that was
  // refused.
  expect([month.value, client.value]).toEqual(['2026-12', 'k']);

  // The next choice builds on what is shown. Without month and client, that is what the page was told.
  await user.selectOptions(client, 'All clients');
  await waitFor(() => expect(shown()).toMatch(/Net profit ?\$955.80/));
  // Two calls for three choices: going back to all clients with no month shows the first payload
  // again, 955.80, without asking the server.
  expect(asked()).toEqual([
    ['', 'k'],
    ['2026-11', 'k'],
  ]);
  server.mockResolvedValue(pnl('2026-11', 7));
  await user.selectOptions(month, 'Last month (Nov 2026)');
  await waitFor(() => expect(shown()).toMatch(/Period: 2026-11.*Net profit ?\$7.00/));
});

test('profit and loss names what is there, and leaves out what is not', () => {
  const answer = pnl('2026-12', -12, {
    voided: { count: 2, total: 480 },
    uninvoiced_timers: { count: 1, total: 90 },
    refunds: { count: 1, total: 20.05 },
    owner_draw: 3000,
  });
  renderInApp(<MonthlyPnlAnswer payload={answer} initialMonth="2026-12" />, { state });
  // Some of these texts span neighbouring lines, so they also prove the order and that nothing
  // stands in between.
  for (const text of [
    'Revenue (1 invoice)$1,500.00',
    '(also voided this month: 2 invoices totaling $480.00 — excluded from revenue)',
    '⚠️ Uninvoiced work this month: 1 timer worth $90.00',
    '− Labor$480.00− Untagged (counted as overhead)$64.20Total cost$544.20',
    '↩ Refunds received this month (1)−$20.05 (already netted into total)Net profit$-12.00',
    "Workers' pay counts here once it is an expense.",
  ]) {
    expect(shown()).toContain(text);
  }
  // The match is case-sensitive: "counted as overhead" in the untagged line does not trip it, but
  // a line for the zero overhead would. The empty detail rows leave out the button with its count.
  expect(shown()).not.toMatch(/Overhead|line item/);
});

/**
 * Both specific sums of unpaid work are null, so the two sections have to fall back to
 * worker_unpaid, 12.5.
 */
const flow = (more: Partial<MoneyFlow>) => ({
  success: true as const,
  period: period('2026-11'),
  earned: 900,
  invoiced: 1500,
  invoiced_count: 1,
  collected: 1000.1,
  outstanding: 0,
  outstanding_count: 0,
  worker_cost: 400.2,
  worker_unpaid_period: null,
  worker_unpaid_all_time: null,
  worker_unpaid: 12.5,
  expenses: 700.1,
  owner_draw: 0,
  deltas: { not_yet_invoiced: 0, invoiced_not_collected: 500, gross_margin: 499.8 },
  ...more,
});

// The first case checks the net, 1000.1 − 400.2 − 700.1 = −100.20. The second shows that a zero
// worker cost hides the gross margin even though its delta is still 499.8, and that no expenses
// and no draws hide their section.
test.each([
  [
    {},
    [/Net \(Collected − Worker cost − Expenses\)\$-100.20/, /Owed \(this month\).*\$12.50/, /all time\).*\$12.50/],
    [],
  ],
  [{ expenses: 0, worker_cost: 0 }, [/Earned.*\$900.00/], [/Gross margin/, /Operating expenses/]],
])('the flow of money with %o', (more, there, missing) => {
  renderInApp(<MoneyFlowAnswer payload={flow(more)} initialMonth="2026-11" />);
  for (const text of there) expect(shown()).toMatch(text);
  for (const text of missing) expect(shown()).not.toMatch(text);
});

/**
 * One invoice totals 1000.5 and two total 2001, which covers amounts with and without cents.
 */
const month = (label: string, invoice_count: number) => ({ label, total: invoice_count * 1000.5, invoice_count });
/**
 * Last month has no invoices in any case, so its percent is null and the text has to say why.
 */
const pace = (now: number, lastYear: number): MonthPace => ({
  this_month: { ...month('May 2026', now), days_elapsed: 4, days_in_month: 31 },
  last_month: month('April 2026', 0),
  last_year: month('May 2025', lastYear),
  pace: { projected_this_month: 12_000, vs_last_pct: null, vs_last_year_pct: -7 },
});

// No invoices at all, then this month alone, then last year alone. In the second case last year is
// compared but gets no actual total, so the text runs straight on to "Accrual".
test.each([
  [pace(0, 0), 'No invoices in May 2026 or April 2026 yet — nothing to compare.'],
  [
    pace(1, 0),
    '$1,000.50 billed in May 2026 (1 invoice, day 4 of 31).At this pace, May 2026 finishes around $12,000 — (no comparison — last month had no revenue) · ↓ 7% vs May 2025.April 2026 actual: $0 (0 invoices).Accrual',
  ],
  [pace(0, 2), 'April 2026 actual: $0 (0 invoices). · May 2025 actual: $2,001 (2 invoices).'],
])('the pace of a month', (payload, text) => {
  renderInApp(<ThisMonthAnswer payload={payload} initialMonth="" />);
  expect(shown()).toContain(text);
});

// The same loss, 235 − 485 = −250, is shown openly and then hidden. Hidden, it must lose its red
// as well, or the colour would give the loss away.
test.each([
  ['off', 'Monthly overhead (last 90d avg): $485.00', 'Underwater by $250.00/mo', true],
  ['client', 'Monthly overhead (last 90d avg): •••', 'Underwater by •••/mo', false],
] as const)('whether overhead is covered, in presentation mode "%s"', (presentationMode, overhead, result, isRed) => {
  const payload = {
    monthly_overhead: 485,
    monthly_recurring_revenue: 235,
    surplus: -250,
    covered: false,
    window_days: 0,
  };
  renderInApp(<BreakEvenAnswer payload={payload} initialMonth="" />, { state: { presentationMode } });
  expect(shown()).toContain(overhead);
  expect(shown()).toContain(result);
  expect(screen.getByText(/Underwater/).classList.contains('text-danger-ink')).toBe(isRed);
});
