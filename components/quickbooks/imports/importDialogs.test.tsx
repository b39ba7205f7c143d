/*
 * Runs the customer, invoice and expense import dialogs in the app against a stubbed fetch.
 * Requests under /import/ go to the `commit` mock when their path ends in /commit and otherwise to
 * `preview`; each test sets what these answer, clicks through the dialog and checks the rows sent,
 * the texts shown and the callbacks. The mocks are shared by the tests and cleared before each
 * one.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { startSession } from '#core/session/session.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { MY_COMPANY_ID, sampleUserData } from '#testing/samples/person.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import type { ImportDialogProps } from './importDialogProps.ts';
import { QuickBooksCustomerImportModal } from './QuickBooksCustomerImportModal.tsx';
import { QuickBooksExpenseImportModal } from './QuickBooksExpenseImportModal.tsx';
import { QuickBooksInvoiceImportModal } from './QuickBooksInvoiceImportModal.tsx';

vi.mock('#ui/toasts/toasts.ts');

type Row = Readonly<Record<string, unknown>>;

/**
 * Gets the whole URL, so that a test can answer by cursor and check which parameters were sent.
 */
const preview = vi.fn<(url: URL) => object>();
const commit = vi.fn<(rows: readonly Row[]) => object | Promise<object>>();
const onClose = vi.fn<() => void>();
const onImported = vi.fn<(created: number) => void>();
/**
 * Being a Response, it passes through the stubbed fetch as it is, without `success: true` being
 * added.
 */
const refused = (message: string) => Response.json({ success: false, message }, { status: 422 });

beforeEach(() => {
  vi.clearAllMocks();
  // Clearing forgets calls but keeps implementations, so the reset also drops one-time answers a
  // test left unused. By default the server creates every row it is sent.
  commit.mockReset().mockImplementation((rows) => ({ totals: { created: rows.length } }));
  vi.stubGlobal('fetch', async (address: string, { body }: RequestInit = {}) => {
    const url = new URL(address, 'http://server.test');
    if (!url.pathname.includes('/import/')) return Response.json({}); // reports of what failed
    const isSent = url.pathname.endsWith('/commit');
    const answer = await (isSent ? commit(JSON.parse(String(body)).rows) : preview(url));
    return answer instanceof Response ? answer : Response.json({ success: true, ...answer });
  });
});

const open = (Modal: (props: ImportDialogProps) => React.ReactNode) =>
  renderInApp(<Modal isOpen onClose={onClose} onImported={onImported} />);
/**
 * The digit sets it apart from other buttons, and finding it means waiting until the list has
 * loaded.
 */
const importButton = () => screen.findByRole('button', { name: /^Import \d/ });
const field = (name: string) => screen.getByRole<HTMLInputElement>('textbox', { name });

test('customers are sent with all that QuickBooks says of them, as edited, and a lost answer loses no edit', async () => {
  const details = { city: 'Portland', currency: 'EUR' };
  const customers = [
    { qb_id: '1', name: 'Kiln', email: null, phone: null, ...details },
    { qb_id: '2', name: 'Press', name_collision: true, collision_existing_id: 'press' },
    { qb_id: '3', name: 'Market' },
  ];
  preview.mockImplementation(() => ({ rows: customers }));
  const { user } = open(QuickBooksCustomerImportModal);
  await importButton();
  // Market is skipped, so it must be missing from both the refused and the final sending.
  await user.selectOptions(screen.getByRole('combobox', { name: 'Action for Market' }), 'Skip');
  await user.type(field('Email of Kiln'), 'ada@kiln.test');
  await user.clear(field('Name of Kiln'));
  await user.keyboard('{Enter}');
  // With the name empty nothing may be sent, and the focus has to land on the field that needs
  // filling.
  await user.click(await importButton());
  expect(commit).not.toHaveBeenCalled();
  expect(document.activeElement).toBe(field('Name of Kiln'));
  screen.getByText('A new client needs a name.');

  await user.type(field('Name of Kiln'), 'Kiln & Co');
  // A rejected fetch leaves open whether the server did the work, so the list is loaded a second
  // time and the edits must survive that.
  commit.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  await user.click(await importButton());
  await screen.findByText(/may have finished. The list shows what is left/);
  expect(preview).toHaveBeenCalledTimes(2);
  await user.click(await importButton());
  // Kiln goes back with its city and currency, which nobody edited, while Press goes as a mere
  // link because its name is taken by an existing client.
  expect(commit).toHaveBeenLastCalledWith([
    { qb_id: '1', name: 'Kiln & Co', email: 'ada@kiln.test', phone: null, ...details },
    { qb_id: '2', link_to: 'press' },
  ]);
  await waitFor(() => expect(onClose).toHaveBeenCalledOnce());
});

test('an invoice waits for its customer, and the others go back as they came', async () => {
  // `Line` stands for data the dialog doesn't show; the commit must still carry it back unchanged.
  const invoice = {
    qb_id: '1',
    invoice_number: '7',
    date: '2026-03-02',
    total: '1234.5',
    status: 'paid',
    Line: [{ Id: 4 }],
  };
  const blocked = { qb_id: '2', qb_customer_name: 'Kiln', customer_not_linked: true };
  const other = {
    qb_id: '3',
    invoice_number: '8',
    same_number: { client_name: 'Alder', total: '1050.5', status: 'voided' },
  };
  preview.mockReturnValue({ rows: [invoice, blocked, other], stats: { fetched: 3, customer_not_linked: 1 } });
  const { user } = open(QuickBooksInvoiceImportModal);
  const row = within((await screen.findByText('Kiln (not imported)')).closest('tr')!);
  row.getByText('Skipped (no client)');
  screen.getByText('$1234.50');
  within(screen.getByRole('button', { name: 'Include #8' }).closest('tr')!).getByText(/taken here.*Alder, voided/);
  await user.click(screen.getByRole('button', { name: 'Skip #7' }));
  // Nothing is left to send: #7 was just skipped, the second row is blocked and #8 starts skipped
  // because its number is taken.
  expect(await importButton()).toHaveProperty('disabled', true);
  await user.click(screen.getByRole('button', { name: 'Include #7' }));
  await user.click(await importButton());
  expect(commit).toHaveBeenLastCalledWith([invoice]);
  await waitFor(() => expect(toastSuccess).toHaveBeenCalledWith('Imported 1 invoice from QuickBooks.'));
});

/**
 * At 100 a batch these go out as 100, 100 and 50. The two pages below hold 150 and 101 rows, which
 * come to 250 once the repeated one is merged by its id.
 */
const EXPENSES = Array.from({ length: 250 }, (_, at) => ({ qb_id: String(at), date: '2026-03-02', amount: 1 }));

/** The second page begins with the last row of the first, as when another has come in between. */
const page = ({ searchParams }: URL) =>
  searchParams.get('cursor') === '1'
    ? { rows: EXPENSES.slice(0, 150), pagination: { has_more: true, next_cursor: 150 } }
    : { rows: EXPENSES.slice(149), pagination: { has_more: false, next_cursor: null } };

test('after a refused batch the import goes on with the rest, also when the dialog is closed', async () => {
  preview.mockImplementation(page);
  // One-time answers are used in order: the first batch is taken, the second refused, and the
  // third is never sent.
  commit.mockImplementationOnce((rows) => ({ totals: { created: rows.length } }));
  commit.mockImplementationOnce(() => refused('The period is closed.'));
  const { user, rerender } = open(QuickBooksExpenseImportModal);
  await user.click(await importButton());
  await screen.findByText('The period is closed. (100 of 250 imported before failure)');
  expect(onImported).toHaveBeenLastCalledWith(100);
  expect((await importButton()).textContent).toBe('Import 150 expenses');

  let answer: (answered: object) => void = () => {};
  // Keeps the answer open, so that the dialog can be closed while a batch is under way.
  commit.mockImplementationOnce(() => new Promise((resolve) => void (answer = resolve)));
  await user.click(await importButton());
  rerender(<QuickBooksExpenseImportModal isOpen={false} onClose={onClose} onImported={onImported} />);
  // The server creates 97 of this batch of 100 and, by the default answer, all of the last 50,
  // which makes 147.
  answer({ totals: { created: 97 } });
  await waitFor(() => expect(toastSuccess).toHaveBeenCalledWith('Imported 147 expenses from QuickBooks.'));
  expect(onImported).toHaveBeenLastCalledWith(147);
  expect(onClose).not.toHaveBeenCalled();
  // Call 1 is the refused batch. Without it the calls must add up to each expense once and in
  // order, so nothing was lost or sent twice.
  const taken = commit.mock.calls.filter((_, at) => at !== 1).flatMap(([rows]) => rows);
  expect(taken).toEqual(EXPENSES);
  expect(toastError).not.toHaveBeenCalled();
});

test('a charge that was deleted here is left out until somebody includes it, and an empty answer names its days', async () => {
  // Two rows of which one starts skipped, hence "Import 1 expense" until it is included.
  const [kept, gone] = [EXPENSES[0]!, { ...EXPENSES[1]!, vendor: 'Kiln', deleted_here: true }];
  preview.mockImplementation(() => ({ rows: [kept, gone] }));
  const { user } = open(QuickBooksExpenseImportModal);
  expect((await importButton()).textContent).toBe('Import 1 expense');
  const row = within(screen.getByText('Deleted here').closest('tr')!);
  await user.click(row.getByRole('button', { name: 'Include Kiln, 2026-03-02' }));
  expect((await importButton()).textContent).toBe('Import 2 expenses');
  preview.mockImplementation(() => ({ rows: [] }));
  await user.click(screen.getByRole('button', { name: 'Last year' }));
  // The clock isn't fixed in these tests, so any year is accepted.
  await screen.findByText(/^Nothing new to import from Jan 1, \d+ to Dec 31, \d+\.$/);
});

test('nothing more is imported once the person has changed companies in another tab', async () => {
  preview.mockImplementation(page);
  commit.mockImplementation((rows) => {
    // The session changes while the first batch is being answered: its 100 rows still count, but
    // the second batch must not leave.
    startSession(sampleUserData({ companyUser: { company_id: MY_COMPANY_ID + 1 } }));
    return { totals: { created: rows.length } };
  });
  const { user } = open(QuickBooksExpenseImportModal);
  await user.click(await importButton());
  await screen.findByText('You changed companies meanwhile. (100 of 250 imported before failure)');
  expect(commit).toHaveBeenCalledOnce();
});

test('a list that never ends is not loaded for ever, and the later of two dates wins', async () => {
  // The next cursor is the one already asked for, so loadExpenses gives up after a single request
  // instead of going round for ever.
  preview.mockImplementation(() => ({ rows: EXPENSES, pagination: { has_more: true, next_cursor: 1 } }));
  const { user } = open(QuickBooksExpenseImportModal);
  await screen.findByText(/Couldn't load QuickBooks expenses. The list has no end/);
  expect(preview).toHaveBeenCalledOnce();
  preview.mockImplementation(page);
  await user.click(screen.getByRole('button', { name: 'All' }));
  // The second click changes nothing. Three previews in all are the failed one and the two pages
  // of one new load.
  await user.click(screen.getByRole('button', { name: 'All' }));
  expect((await importButton()).textContent).toBe('Import 250 expenses');
  expect(preview).toHaveBeenCalledTimes(3);
  // "All" has no limits, so neither day may appear in the address.
  expect([...preview.mock.lastCall![0].searchParams.keys()].toSorted()).toEqual(['cursor', 'limit']);
});
