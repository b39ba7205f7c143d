import { act, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { QuickBooksSnapshot } from '#core/records/finances.ts';
import { type AccountBalances, getAccountBalances, syncAccountBalances } from '#core/services/quickBooks.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { textOnScreen } from '#testing/textOnScreen.ts';
import { AccountBalancesAnswer } from './AccountBalancesAnswer.tsx';
import { QuickBooksAnswer } from './QuickBooksAnswer.tsx';

vi.mock('#core/services/quickBooks.ts', { spy: true });
const sync = vi.mocked(syncAccountBalances);
const load = vi.mocked(getAccountBalances);

beforeEach(() => {
  vi.stubEnv('TZ', 'UTC');
  vi.useFakeTimers({ now: new Date('2026-12-03T12:00:00Z'), toFake: ['Date'] });
});
afterEach(() => void vi.useRealTimers());

const bank = { account_type: 'Bank', account_sub_type: 'Bank' };
const balances = (last_synced_at: string, net_liquid = -1234.5): AccountBalances => ({
  last_synced_at,
  summary: {
    cash_on_hand: 50,
    credit_card_debt: 1284.5,
    accounts_receivable: null,
    accounts_payable: 0,
    net_liquid,
  },
  groups: [
    {
      account_type: 'Bank',
      subtotal: 50,
      accounts: [
        { ...bank, id: '1', name: 'Checking', parent_id: null, display_balance: 60 },
        { ...bank, id: '2', name: 'Petty cash', parent_id: '1', account_sub_type: 'Cash', display_balance: -10 },
      ],
    },
  ],
});
const button = (name: string) => screen.getByRole('button', { name });
const show = (payload: AccountBalances, state = {}) =>
  renderInApp(<AccountBalancesAnswer payload={payload} initialMonth={null} />, { state });

test('balances show what is left, and say when they are old', () => {
  const { container, store } = show(balances('2026-12-02 12:00:00'));
  const text = () => textOnScreen(container);
  for (const part of ['Receivable (AR)$0.00', '-$1,234.50', 'Checking$60.00', 'Petty cash (Cash)-$10.00']) {
    expect(text()).toContain(part);
  }
  expect(text()).toContain('Synced a day ago (Dec 2, 12:00). Snapshot is 24h+ old.');
  act(() => store.setItem('presentationMode', 'worker'));
  expect(text()).not.toContain('$');
  show(balances('2026-12-02 12:00:01'));
  expect(screen.getAllByText(/24h\+/)).toHaveLength(1);
});

test('the first pull brings the balances, and a failed one says what is left to do', async () => {
  const { user } = show({ groups: [] });
  sync.mockResolvedValueOnce({ success: false, status: 409, message: 'QuickBooks is not connected.' });
  await user.click(button('Sync from QuickBooks'));
  await screen.findByText('QuickBooks is not connected.');
  expect(load).not.toHaveBeenCalled();

  sync.mockResolvedValueOnce({ success: true });
  load.mockResolvedValueOnce({ success: false });
  await user.click(button('Try again'));
  await screen.findByText("The refresh is done, but the new balances couldn't be loaded.");
  load.mockResolvedValue({ success: true, ...balances('2026-12-03 11:59:00') });
  await user.click(button('Try again'));
  await screen.findByText('Synced a minute ago (Dec 3, 11:59).');
  expect([sync.mock.calls.length, screen.queryByRole('alert')]).toEqual([2, null]);

  // No answer: the balances tell whether it was done.
  sync.mockResolvedValue({ success: false, aborted: true });
  await user.click(button('Refresh from QuickBooks'));
  await screen.findByText('QuickBooks took too long to answer. The refresh may have finished.');
  load.mockResolvedValue({ success: true, ...balances('2026-12-03 12:00:00') });
  await user.click(button('Try again'));
  await screen.findByText('Synced a few seconds ago (Dec 3, 12:00).');
  expect([sync.mock.calls.length, screen.queryByRole('alert')]).toEqual([3, null]);
});

const SNAPSHOT: QuickBooksSnapshot = {
  connected: true,
  cash_position: null,
  receivables_total: 1500.25,
  pnl: { month: { income: 1500, expenses: 2000, net_income: -500 } },
  tallowmere: { outstanding_invoices: null, outstanding_count: 0, uninvoiced_time: 40 },
  as_of: null,
};

test.each([
  [
    'off',
    [
      'In the bank right now',
      '—',
      '$1,500.25',
      'Income$1,500—',
      'Expenses$2,000—',
      'Net income-$500—',
      '(Tallowmere)$0',
    ],
  ],
  ['client', ['$1,500.25', 'Income$1,500—', 'Expenses••••••', 'Net income••••••']],
  ['worker', ['Income••••••', 'Expenses$2,000—', 'Net income••••••', '(Tallowmere)•••']],
] as const)('with presentation mode "%s", the books say %j', (presentationMode, parts) => {
  const { container } = renderInApp(<QuickBooksAnswer payload={SNAPSHOT} initialMonth={null} />, {
    state: { presentationMode },
  });
  for (const part of parts) expect(textOnScreen(container)).toContain(part);
});

test('without books, the way leads to the settings', () => {
  renderInApp(<QuickBooksAnswer payload={{ connected: false }} initialMonth={null} />);
  expect(screen.getByRole('link', { name: 'Connect QuickBooks' }).getAttribute('href')).toBe(
    '/settings?tab=quickbooks',
  );
});
