/*
 * Renders the profitability page with a mocked report and reads the table and the sums above it as
 * text. `money`, `project` and `answer` build what the server says; `rows`, `figure` and `asked`
 * read what is shown and which days were asked for. The date is held at 31 May 2024, because the
 * period at the start depends on it. The last test answers the requests by hand, to check what is
 * shown while they are under way, late or failed.
 */
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Profit, ProjectProfit } from '#core/records/moneyReports.ts';
import { getProfitPerProject } from '#core/services/moneyReports.ts';
import type { AppState } from '#core/store/state.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { textOnScreen } from '#testing/textOnScreen.ts';
import ProfitabilityPage from './page.tsx';

vi.mock('#core/services/moneyReports.ts', () => ({ getProfitPerProject: vi.fn() }));
const server = vi.mocked(getProfitPerProject);
type Answer = Awaited<ReturnType<typeof getProfitPerProject>>;

/**
 * Works out profit as the server would: 1500 − 1000 − 0 is 500, and over 50 hours 10 an hour. With
 * 0 hours there is no such figure, hence null.
 */
const money = (revenue: number, labor: number, expenses: number, hours: number): Profit => {
  const profit = revenue - labor - expenses;
  return {
    invoiced_revenue: revenue,
    labor_cost: labor,
    expense_cost: expenses,
    profit,
    owner_hours: hours,
    profit_per_owner_hour: hours ? profit / hours : null,
  };
};
const project = (project_name: string, profit: Profit, margin_pct: number | null = null): ProjectProfit => ({
  ...profit,
  project_id: project_name,
  client_name: 'Kestrel',
  project_name,
  margin_pct,
});
/**
 * These totals are deliberately not the sum of the rows, which would have a revenue of 1600 and
 * not 200. A page that added up the rows itself would fail.
 */
const answer = (...rows: readonly ProjectProfit[]): Answer => ({
  success: true,
  rows,
  totals: money(200, 1150.5, 24.5, 2.25),
});
/**
 * In neither of the orders that are tested, so the page has to sort them.
 */
const THREE = answer(
  project('Shop', money(0, 12.5, 0, 0)),
  project('Trails', money(1500, 1000, 0, 50), 33),
  project('Signs', money(100, 0, 0, 1), 100),
);

beforeEach(() => {
  // Without fake timers this changes the date alone; real timers go on, which the waiting `find`
  // queries need.
  vi.setSystemTime('2024-05-31T12:00:00');
  server.mockReset();
  server.mockResolvedValue(THREE);
  // Vitest runs the returned function after each test, which brings the real date back.
  return () => vi.useRealTimers();
});

async function open(state: Partial<AppState> = {}) {
  const app = renderInApp(<ProfitabilityPage />, { path: '/profitability', state });
  // The row "Total" comes with the answer, so the table is filled once this returns.
  await screen.findByText('Total');
  return app;
}
/**
 * The header row has no cells, only column headers, and so comes out as an empty list. Tests skip
 * it or find undefined as its name.
 */
const rows = () => screen.getAllByRole('row').map((row) => within(row).queryAllByRole('cell').map(textOnScreen));
const figure = (name: string) => textOnScreen(screen.getByText(name).parentElement!);
/**
 * The trip through JSON drops keys that are undefined, so a day without a limit is simply missing.
 */
const asked = () => server.mock.calls.map(([period]) => JSON.parse(JSON.stringify(period)));

test('shows what each project earned and cost, by profit or by the hours of the owner', async () => {
  const { user } = await open();
  // Three months before 31 May would be 31 February, which becomes the 29th, the last day of that
  // month in 2024.
  expect(asked()).toEqual([{ from: '2024-02-29', to: '2024-05-31' }]);
  // Highest profit first. The total's margin is −975 / 200, or −487.5%, shown as −487% because a
  // half goes up; in the same way 2.25 hours become 2.3.
  expect(rows().slice(1)).toEqual([
    ['Kestrel - Trails', '$1500.00', '$1000.00', '$0.00', '$500.00', '33%', '50.0', '$10.00'],
    ['Kestrel - Signs', '$100.00', '$0.00', '$0.00', '$100.00', '100%', '1.0', '$100.00'],
    ['Kestrel - Shop', '$0.00', '$12.50', '$0.00', '$-12.50', '—', '—', '—'],
    ['Total', '$200.00', '$1150.50', '$24.50', '$-975.00', '-487%', '2.3', '$-433.33'],
  ]);
  expect(['Cost:', 'Profit:', 'Owner leverage:'].map(figure)).toEqual([
    'Cost: $1175.00',
    'Profit: $-975.00',
    'Owner leverage: $-433.33/hr across 2.3h',
  ]);
  // Signs brought 100 an hour and Trails 10, so they change places. Shop has no hours of the owner
  // and stays behind both.
  await user.click(screen.getByRole('button', { name: /Profit per owner hour/ }));
  expect(rows().map(([name]) => name)).toEqual([
    undefined,
    'Kestrel - Signs',
    'Kestrel - Trails',
    'Kestrel - Shop',
    'Total',
  ]);
});

// A worker may see costs but not revenue, a client the reverse. Profit, margin and profit per hour
// are hidden from both, since either could work out the hidden side from them; the hours stay.
test.each([
  [
    'worker',
    ['•••', '$1000.00', '$0.00', '•••', '•••', '50.0', '•••'],
    ['•••', '$1175.00', '•••', '•••/hr across 2.3h'],
  ],
  ['client', ['$1500.00', '•••', '•••', '•••', '•••', '50.0', '•••'], ['$200.00', '•••', '•••', '•••/hr across 2.3h']],
] as const)('hides from a %s what is not for them', async (presentationMode, cells, figures) => {
  await open({ presentationMode });
  expect(rows()[1]!.slice(1)).toEqual(cells);
  const names = ['Revenue:', 'Cost:', 'Profit:', 'Owner leverage:'];
  expect(names.map(figure)).toEqual(names.map((name, at) => `${name} ${figures[at]}`));
  const isMasked = (cell: string) => cell === '•••';
  // The total has other figures than the row above, so just the masking is compared, column by
  // column.
  expect(rows().at(-1)!.slice(1).map(isMasked)).toEqual(cells.map(isMasked));
});

test('a cleared day is no limit', async () => {
  await open();
  fireEvent.change(screen.getByLabelText('From'), { target: { value: '2024-01-01' } });
  fireEvent.click(screen.getAllByRole('button', { name: 'Clear date' })[0]!);
  // The first request, made on opening, is cut off.
  expect(asked().slice(1)).toEqual([{ from: '2024-01-01', to: '2024-05-31' }, { to: '2024-05-31' }]);
  await screen.findByText('Total');
});

test('each figure belongs to the days above it, or a notice names its days', async () => {
  const { user } = await open();
  // Keeps the way to answer each request, in the order they were made, so that the test decides
  // when each one ends.
  const answers: ((answer: Answer) => void)[] = [];
  server.mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  const choose = (value: string) => fireEvent.change(screen.getByLabelText('From'), { target: { value } });
  choose('2024-03-01');
  choose('2024-04-01');
  // The figures of the former days must go at once, since the dates above them have already
  // changed.
  expect(screen.queryByText('$500.00')).toBeNull();
  expect(figure('Profit:')).toBe('Profit: ');

  // Answers the request for March, although April has been chosen since: it must not show up.
  await act(async () => answers[0]!(answer(project('Late', money(1, 0, 0, 0)))));
  expect(screen.queryByText('Kestrel - Late')).toBeNull();
  await act(async () => answers[1]!({ success: false, message: 'The books are closed.' }));
  expect(screen.getByRole('alert').textContent).toBe(
    "Couldn't load profitability data. The books are closed. You still see the days from 2024-02-29 to 2024-05-31.Try again",
  );
  // After the failure the rows loaded last are back, which is why the notice names their days. The
  // sums above show a dash instead, as nothing is known for the days chosen.
  expect(rows()).toContainEqual(expect.arrayContaining(['Kestrel - Trails', '$500.00']));
  expect(figure('Profit:')).toBe('Profit: —');

  await user.click(screen.getByRole('button', { name: 'Try again' }));
  // A success without rows or totals counts as an empty period: the profit is then a known zero,
  // not a dash.
  await act(async () => answers[2]!({ success: true, rows: undefined, totals: undefined }));
  await waitFor(() => expect(screen.queryByRole('alert')).toBeNull());
  screen.getByText('No projects with revenue, labor, or expenses in this period.');
  expect(figure('Profit:')).toBe('Profit: $0.00');
});
