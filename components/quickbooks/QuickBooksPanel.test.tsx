/*
 * Renders the panel in the app against a mocked QuickBooks service, where two variables, `status`
 * and `mappings`, play what the server knows. The mocks read them at the moment of each call, so a
 * test changes the server midway by assigning to them and then lets the panel ask again. Each test
 * begins connected and with two mapped kinds; one that needs another start assigns before it
 * renders. Tests about the sign-in window also replace `window.open` and drive the clock by hand.
 */
import { act, screen, waitFor, within } from '@testing-library/react';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import type { ExpenseMappings, QuickBooksStatus } from '#core/records/accounting.ts';
import * as quickBooks from '#core/services/quickBooks.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { QuickBooksPanel } from './QuickBooksPanel.tsx';

// Vitest lifts this call above the imports, so the panel gets the mocked functions as well, and
// not only this test.
vi.mock('#core/services/quickBooks.ts');
const { getQuickBooksStatus, connectQuickBooks, disconnectQuickBooks, syncQuickBooks, saveExpenseMappings } =
  vi.mocked(quickBooks);

/**
 * Its origin is the one that a message comes from below to be ignored.
 */
const ADDRESS = 'https://accounts.example.test/consent';
const OFF: QuickBooksStatus = { connected: false, realm_id: null, connected_at: null };
/**
 * The time matters: a reconnect counts as done only when `connected_at` differs from this one.
 */
const ON: QuickBooksStatus = { connected: true, realm_id: '913', connected_at: '2026-09-06 15:20:00' };

/** What the server knows. */
let status: QuickBooksStatus;
/**
 * A successful save replaces this as a whole, so a test can read here what the panel sent.
 */
let mappings: ExpenseMappings;

// `mockReset` also drops answers that an earlier test queued with a `Once` and did not use up.
beforeEach(() => {
  status = ON;
  // Account 70 is missing from the accounts listed below, while 74 is among them: a mapping may
  // point to an account that QuickBooks no longer offers.
  mappings = { overhead: { id: '70', name: 'Closed account' }, labor: { id: '74', name: 'Subcontractors' } };
  // The answer is put together at each call. A fixed resolved value would keep the status of the
  // start, and later assignments would go unseen.
  getQuickBooksStatus.mockReset().mockImplementation(async () => ({ success: true, ...status }));
  connectQuickBooks.mockReset().mockResolvedValue({ success: true, auth_url: ADDRESS });
  syncQuickBooks.mockReset();
  saveExpenseMappings.mockReset().mockImplementation(async (saved) => {
    mappings = saved;
    return { success: true };
  });
  vi.mocked(quickBooks.getExpenseMappings)
    .mockReset()
    .mockImplementation(async () => ({ success: true, mappings }));
  vi.mocked(quickBooks.getQuickBooksAccounts).mockResolvedValue({
    success: true,
    accounts: [
      { id: '71', name: 'Software', fully_qualified_name: 'Operating expenses:Software', type: 'Expense' },
      { id: '74', name: 'Subcontractors', fully_qualified_name: null, type: 'Expense' },
    ],
  });
});

/**
 * Throws unless exactly one button has this name, so the lookup is itself the check.
 */
const button = (name: string) => screen.getByRole('button', { name });
/**
 * Looks within the question alone, because the panel may have a button of the same name, such as
 * "Disconnect".
 */
const answerQuestion = async (name: string, answer: string) =>
  within(await screen.findByRole('alertdialog', { name })).getByRole('button', { name: answer });

/** What `window.open` gives: a window that the test closes, or none. */
function playWindow(popup: { closed: boolean } | null) {
  // The fake clock also moves along with real time. Without that, `findBy…` and user events, which
  // wait by timers, could hang.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  onTestFinished(() => void vi.useRealTimers());
  return vi.spyOn(window, 'open').mockReturnValue(popup as Window | null);
}
/**
 * The async form lets promises settle between timers, so a status asked for by one timer is
 * answered before the next one fires.
 */
const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));

test('a status that did not load is no "Not connected"', async () => {
  // Only the first call fails; the retry falls through to the answer from `beforeEach`.
  getQuickBooksStatus.mockResolvedValueOnce({ success: false, status: 500 });
  const { user } = renderInApp(<QuickBooksPanel />);
  await user.click(await screen.findByRole('button', { name: 'Try again' }));
  await screen.findByText('Connected to QuickBooks');
  expect(screen.queryByText('Not connected')).toBeNull();
});

test("connects by a window, and believes its own server's message alone", async () => {
  status = OFF;
  const popup = { closed: false };
  const open = playWindow(popup);
  const { user } = renderInApp(<QuickBooksPanel />);
  await user.click(await screen.findByRole('button', { name: 'Connect QuickBooks' }));
  await waitFor(() =>
    expect(open).toHaveBeenCalledExactlyOnceWith(ADDRESS, 'quickbooks-oauth', 'width=600,height=700,left=200,top=100'),
  );
  // Plays a message from the window. The origin is set by hand, as a real browser would set it to
  // that of the sender.
  const post = (origin: string, data: unknown) =>
    act(async () => void window.dispatchEvent(new MessageEvent('message', { origin, data })));
  // First the right words from a foreign origin, then the right origin with an object in place of
  // the bare string. Neither may end the attempt or cause a second status request.
  await post('https://accounts.example.test', 'quickbooks-connected');
  await post(location.origin, { type: 'quickbooks-connected' });
  expect(button('Connecting...')).toBeTruthy();
  expect(getQuickBooksStatus).toHaveBeenCalledTimes(1);

  // The server has to know of the connection before the message arrives, since the panel then asks
  // it for the status.
  status = ON;
  await post(location.origin, 'quickbooks-connected');
  await screen.findByText('Realm ID: 913');
  await screen.findByText('Connected to QuickBooks!');
});

test('a closed window ends the attempt', async () => {
  status = OFF;
  const popup = { closed: false };
  playWindow(popup);
  const { user } = renderInApp(<QuickBooksPanel />);
  await user.click(await screen.findByRole('button', { name: 'Connect QuickBooks' }));
  // As long as the window is open, the attempt goes on. Once it is closed, one second is enough
  // for the panel to notice.
  await pass(5000);
  expect(button('Connecting...')).toBeTruthy();
  popup.closed = true;
  await pass(1000);
  expect(button('Connect QuickBooks')).toBeTruthy();
  // One request from loading the panel, and one more by the end of the attempt.
  expect(getQuickBooksStatus).toHaveBeenCalledTimes(2);
});

// In both cases there is no window left to watch, so the panel can learn of the connection only by
// asking again and again.
test.each([
  ['no window came', null],
  ['it was taken away at once', { closed: true }],
])('asks whether QuickBooks is connected anew when %s', async (_, popup) => {
  playWindow(popup);
  const { user } = renderInApp(<QuickBooksPanel />);
  await user.click(await screen.findByRole('button', { name: 'Reconnect' }));
  await pass(1000);
  await screen.findByText(/^Waiting for you to sign in to QuickBooks/);
  // Ten seconds in all with the old `connected_at`. The status says connected all the while, which
  // must not pass for success.
  await pass(9000);
  expect(screen.queryByText('Connected to QuickBooks!')).toBeNull(); // it is the former connection
  status = { ...ON, connected_at: '2026-12-03 10:00:00' };
  await pass(3000);
  await screen.findByText('Connected to QuickBooks!');
  expect(screen.queryByText(/^Waiting/)).toBeNull();

  await user.click(button('Reconnect'));
  await pass(1000);
  await user.click(await screen.findByRole('button', { name: 'Cancel' }));
  // Forgets the calls so far but keeps the implementation, so the thirty seconds that follow count
  // only requests made after "Cancel".
  getQuickBooksStatus.mockClear();
  await pass(30_000);
  expect(getQuickBooksStatus).not.toHaveBeenCalled();
});

// A refusal is told in the server's own words. A success without an address, or with one that is
// not https, gets the general message.
test.each([
  [{ success: false, status: 409, error: 'Ask your accountant.' } as const, 'Ask your accountant.'],
  [{ success: true } as const, 'Failed to get QuickBooks authorization URL'],
  [{ success: true, auth_url: 'http://example.test/' } as const, 'Failed to get QuickBooks authorization URL'],
])('opens nothing for the answer %j', async (answer, message) => {
  const open = vi.spyOn(window, 'open');
  connectQuickBooks.mockResolvedValue(answer);
  const { user } = renderInApp(<QuickBooksPanel />);
  await user.click(await screen.findByRole('button', { name: 'Reconnect' }));
  await screen.findByText(message);
  expect(open).not.toHaveBeenCalled();
  // The button has to be free for another try.
  expect(button('Reconnect').getAttribute('aria-busy')).toBe('false');
});

test('asks before it syncs and disconnects, and names what failed', async () => {
  const { user } = renderInApp(<QuickBooksPanel />);
  const sync = async (answer: string) => {
    await user.click(await screen.findByRole('button', { name: 'Sync now' }));
    await user.click(await answerQuestion('Sync with QuickBooks now?', answer));
  };
  await sync('Cancel');
  expect(syncQuickBooks).not.toHaveBeenCalled();
  // One phase for each wording: 0 created reads "nothing new", 2 created with 1 skipped reads as
  // both, and an error is quoted. The summary adds 0 + 2 to "2 new records" and names the failed
  // phase.
  syncQuickBooks.mockResolvedValueOnce({
    success: true,
    phases: {
      customers: { created: 0 },
      invoices: { created: 2, skipped_no_customer: 1 },
      expenses: { error: 'Late' },
    },
  });
  await sync('Sync now');
  await screen.findByText('Sync incomplete: expenses failed. 2 new records from QuickBooks.');
  const result = screen.getByText('Last sync result').parentElement!;
  // `textContent` joins neighbouring elements without a space, hence "resultCustomers:".
  expect(result.textContent).toBe(
    'Last sync resultCustomers:nothing new.Invoices:2 created. 1 skipped (customer not imported). Expenses:error — Late',
  );
  // A gateway that gave up says nothing about the work behind it, so the message must leave open
  // whether the sync finished.
  syncQuickBooks.mockResolvedValueOnce({ success: false, status: 504 });
  await sync('Sync now');
  await screen.findByText(/the sync may have finished/);

  disconnectQuickBooks.mockResolvedValue({ success: true });
  await user.click(button('Disconnect'));
  await user.click(await answerQuestion('Disconnect QuickBooks?', 'Cancel'));
  expect(disconnectQuickBooks).not.toHaveBeenCalled();
  await user.click(button('Disconnect'));
  await user.click(await answerQuestion('Disconnect QuickBooks?', 'Disconnect'));
  await screen.findByText('Not connected');
  expect(screen.queryByRole('button', { name: 'Sync now' })).toBeNull();
});

test('saves the accounts chosen here beside those that a colleague changed, and none before they are loaded', async () => {
  // The mappings fail to load once. Until they are there, no save button may show, as a save would
  // be based on nothing.
  vi.mocked(quickBooks.getExpenseMappings).mockResolvedValueOnce({ success: false, status: 500 });
  const { user } = renderInApp(<QuickBooksPanel />);
  await screen.findByRole('button', { name: 'Try again' });
  expect(screen.queryByRole('button', { name: 'Save mappings' })).toBeNull();
  await user.click(button('Try again'));
  const select = await screen.findByRole('combobox', { name: 'Resale' });
  // Covers three labels: account 70 has only the name from its mapping, 71 shows its full name
  // with the type, and 74 falls back to its short name because the full one is null.
  expect(screen.getByRole('combobox', { name: 'Overhead' }).textContent).toBe(
    '— Not mapped —Closed accountOperating expenses:Software (Expense)Subcontractors (Expense)',
  );
  await user.selectOptions(select, '71');
  await user.selectOptions(screen.getByRole('combobox', { name: 'Labor' }), '— Not mapped —');
  // Changed on the server after the panel has loaded, so the panel does not know of it when it
  // saves.
  const theirs = { id: '91', name: "Owner's draws" };
  mappings = { ...mappings, owner_draw: theirs };
  // The first save fails. The second click works without choosing again, which shows that the
  // choices outlive a failure.
  saveExpenseMappings.mockResolvedValueOnce({ success: false, status: 422, message: 'Not now.' });
  await user.click(button('Save mappings'));
  await screen.findByText('Not now.');
  await user.click(button('Save mappings'));
  await screen.findByText('Mappings saved.');
  // Overhead is untouched, resale is added, labor is gone because it was unmapped, and the
  // colleague's owner draw survives.
  expect(mappings).toEqual({
    overhead: { id: '70', name: 'Closed account' },
    resale: { id: '71', name: 'Software' },
    owner_draw: theirs,
  });
  // The panel also shows the colleague's account after the save, without being rendered anew.
  expect(screen.getByRole('combobox', { name: 'Owner draw' })).toMatchObject({ value: '91' });
});
