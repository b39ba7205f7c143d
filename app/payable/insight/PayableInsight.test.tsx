/*
 * Renders the pay table with a faked pay log under a fixed clock, and reads it back as plain text.
 * The fake looks up `logs` by the first day of the month asked for, and an undefined month is
 * answered with a failure. The log is rebuilt before each test, so a test may change it before
 * opening the table or before a retry.
 */
import { act, screen, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { getPayLog, type PayLogEntry } from '#core/services/workerPayments.ts';
import type { AppState } from '#core/store/state.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleCompanyUser } from '#testing/samples/person.ts';
import { textOnScreen } from '#testing/textOnScreen.ts';
import { PayableInsight } from './PayableInsight.tsx';

vi.mock('#core/services/workerPayments.ts', () => ({ getPayLog: vi.fn() }));
// It needs a real browser.
vi.mock('#ui/html/cleanHtml.ts', () => ({ cleanHtml: (html: string) => html }));
const server = vi.mocked(getPayLog);

/**
 * `amount` includes what is left to pay: 300.1 with 100 left shows as $200.10 paid and $100.00
 * unpaid.
 */
const paid = (company_user_id: number, amount: number, left_amount = 0, day = '2024-04-30'): PayLogEntry => ({
  company_user_id,
  amount,
  left_amount,
  payed_at: day,
  created_at: '2024-05-02 12:00:00',
});
let logs: Record<string, readonly PayLogEntry[] | undefined>;

beforeEach(() => {
  // One to three months back from the end of May are April, March and February, which all have
  // fewer days than May.
  vi.setSystemTime('2024-05-31T12:00:00');
  logs = {
    '2024-04-01': [paid(2, 100), { ...paid(9, 300.1, 100), payed_at: null }, paid(2, 400.25, 0, '2024-04-02')],
    '2024-03-01': [paid(2, 80, 80)],
    '2024-02-01': [],
  };
  // This drops the recorded calls as well, so that each test counts its own requests from zero.
  server.mockReset();
  server.mockImplementation(async (start) =>
    logs[start] ? { success: true, logs: logs[start] } : { success: false, message: 'No books.' },
  );
  // Vitest runs the returned function after each test.
  return () => vi.useRealTimers();
});

async function open(state: Partial<AppState> = {}) {
  const people = [sampleCompanyUser({ id: 2, name: 'Theo <b>O</b>', color: '#2196F3' })];
  const app = renderInApp(<PayableInsight />, { state: { company_users: people, ...state } });
  await screen.findAllByRole('img');
  return app;
}
/** Who, which bars, how much. */
const rows = () =>
  screen
    .getAllByRole('row')
    .slice(1)
    .map((row) => {
      const [users, charts, amount] = within(row).getAllByRole('cell');
      // A row without bars gives the text of its cell instead, such as the notice of a failed
      // month.
      const bars = within(charts!)
        .queryAllByRole('img')
        .map((bar) => bar.getAttribute('aria-label'));
      return [textOnScreen(users!), bars.length > 0 ? bars : charts!.textContent, textOnScreen(amount!)];
    });

test('shows what was paid by month, then by person', async () => {
  const { store } = await open();
  // 2024 is a leap year, so February ends on the 29th.
  expect(server.mock.calls.map(([start, end]) => [start, end])).toEqual([
    ['2024-04-01', '2024-04-30'],
    ['2024-03-01', '2024-03-31'],
    ['2024-02-01', '2024-02-29'],
  ]);
  const theo = 'Name: Theo <b>O</b>, Paid: ';
  // Theo got 100 + 400.25 = 500.25 of April's 700.35, which is 71.43%. The letters behind a month
  // are the initials on the avatars. The rows of single persons come after all months, by member
  // id.
  expect(rows()).toEqual([
    [
      '2024/AprTBU',
      [`${theo}$500.25, Unpaid: $0.00, Paid%: 71.43%`, 'Name: Unknown, Paid: $200.10, Unpaid: $100.00, Paid%: 28.57%'],
      '$700.35',
    ],
    ['2024/MarTB', [`${theo}$0.00, Unpaid: $80.00, Paid%: 0.00%`], '$0.00'],
    ['', 'No data for 2024/Feb', ''],
    [
      '2024/AprTB',
      ['Date: 2024/Apr/30, Paid: $100.00, Unpaid: $0.00', 'Date: 2024/Apr/2, Paid: $400.25, Unpaid: $0.00'],
      '$500.25',
    ],
    ['2024/MarTB', ['Date: 2024/Apr/30, Paid: $0.00, Unpaid: $80.00'], '$0.00'],
    ['2024/AprU', ['Date: 2024/May/2, Paid: $200.10, Unpaid: $100.00'], '$200.10'],
  ]);

  // Names come from the store, so the unknown payee gets one without another request.
  act(() => store.setItem('company_users', [sampleCompanyUser({ id: 9, name: 'Ivo' })]));
  expect(rows()[5]![0]).toBe('2024/AprI');
  expect(server).toHaveBeenCalledTimes(3);
});

test('a month that fails says so, and is asked for alone', async () => {
  logs['2024-03-01'] = undefined;
  const { user } = await open();
  expect(rows()[1]).toEqual(['', "Couldn't load 2024/Mar. No books.Try again", '']);
  logs['2024-03-01'] = [];
  await user.click(screen.getByRole('button', { name: 'Try again' }));
  await screen.findByText('No data for 2024/Mar');
  // The first three calls belong to the opening; the retry may add only the failed month.
  expect(server.mock.calls.slice(3).map(([start]) => start)).toEqual(['2024-03-01']);
});

test('neither a sum nor the length of a bar tells a client what people are paid', async () => {
  await open({ presentationMode: 'client' });
  const [april] = rows();
  expect(april![1]![0]).toBe('Name: Theo <b>O</b>, Paid: •••, Unpaid: •••, Paid%: •••');
  expect(april![2]).toBe('•••');
  const bars = screen.getAllByRole('img', { name: /Paid/ });
  // Each bar is reduced to the widths of its parts, so a single entry in the set means that all
  // bars look the same.
  expect(
    new Set(bars.map((bar) => Array.from(bar.children, (part) => (part as HTMLElement).style.width).join())),
  ).toHaveLength(1);
});
