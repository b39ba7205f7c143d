import { act, screen, waitFor, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { NO_ANSWER } from '#core/api/noAnswer.ts';
import { Requests } from '#core/api/Requests.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { Timer } from '#core/records/timer.ts';
import type { NewInvoice } from '#core/services/invoices.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { clients, projects } from '#testing/samples/agency.ts';
import { invoiceNumber, invoiceRow, sampleInvoice } from '#testing/samples/invoice.ts';
import { ME } from '#testing/samples/person.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { textOnScreen } from '#testing/textOnScreen.ts';
import InvoiceablePage from './page.tsx';

const timer = (id: number, others: Partial<Timer> = {}) =>
  sampleTimer({
    id,
    client_id: 'c1',
    project_id: 'p1',
    client_rate: 100,
    default_client_rate: 100,
    invoice_time: 1,
    invoice_time_rounded: 1,
    reviewed_by_company_user_id: ME,
    ...others,
  });
const BEGUN = { id: 5, type: 'milestone', hours_total: 5 };
const RETAINER = {
  id: 3,
  type: 'retainer',
  name: 'Care plan',
  amount: 1040,
  client_id: 'c1',
  project_id: null,
  invoiced_invoice_id: null,
};
/** Paid by "c1", which agreed on its total. */
const AGREED = sampleInvoice({ id: invoiceRow(7), status: 'paid', total: 700, total_locked: true });
const OFFLINE: ServiceResult = { success: false, error: 'Offline' };

let timers: readonly Timer[];
let contracts: readonly object[];
/** What the server has, by number. */
let invoices: Map<string, NewInvoice>;
/** How many of the next answers get lost, by request. */
let lost: Record<string, number>;
const sent = (path: string) =>
  vi
    .mocked(Requests.prototype.post)
    .mock.calls.filter(([to]) => to === path)
    .map(([, body]) => body);

function create(invoice: NewInvoice): ServiceResult {
  if (invoice.invoice_id !== nextNumber()) return { success: false, status: 409, message: 'Not the next number.' };
  const isBilled = timers.some(({ id, invoice_id }) => invoice.timers.includes(id) && invoice_id);
  if (isBilled) return { success: false, status: 409, message: 'Billed already, on invoice 1014.' };
  invoices.set(invoice.invoice_id, invoice);
  bill(invoice.timers, invoice.invoice_id);
  return { success: true };
}
const nextNumber = () => String(1014 + invoices.size);
const bill = (ids: readonly number[], number: string) => {
  timers = timers.map((row) => (ids.includes(row.id) ? { ...row, invoice_id: invoiceNumber(number) } : row));
};

function answer(path: string, body: unknown): ServiceResult {
  if (path === 'get_invoice_id') return { success: true, invoice_id: nextNumber() };
  if (path === 'invoice/create') return create(body as NewInvoice);
  if (path === 'timers/adjust-client-rate') return { success: true };
  if (path.startsWith('invoice/add-timers')) return { success: true };
  if (path !== 'invoiceable-timers') return { success: false, status: 404 };
  const listed = timers.filter(({ invoice_id }) => !invoice_id);
  return { success: true, timers: listed, contracts, contract_meta: { 5: BEGUN }, voided_amount: 50 };
}
function find(path: string): ServiceResult {
  if (path === 'invoices') return { success: true, invoices: [AGREED], totalInvoices: 1 };
  if (path === 'invoice/1007') return { success: true, invoice: AGREED, account: {}, client: clients[0], timers: [] };
  const invoice = invoices.get(path.replace('invoice/', ''));
  if (invoice) return { success: true, timers: invoice.timers.map((id) => ({ id })) };
  const row = timers.find(({ id }) => path === `timer/${id}`);
  return row
    ? { success: true, ...row, client_rate: row.id === 1 ? null : row.client_rate }
    : { success: false, status: 404 };
}
const unlessLost = (path: string, given: ServiceResult) => ((lost[path] ?? 0) > 0 && lost[path]!-- ? OFFLINE : given);

beforeEach(() => {
  sessionStorage.clear();
  timers = [timer(1), timer(2, { client_rate: 140 }), timer(3)];
  contracts = [RETAINER];
  invoices = new Map();
  lost = {};
  vi.spyOn(Requests.prototype, 'get').mockImplementation(async (path) => unlessLost(String(path), find(String(path))));
  vi.spyOn(Requests.prototype, 'post').mockImplementation(async (path, body) =>
    unlessLost(String(path), answer(String(path), body)),
  );
});

async function open(query = '?client=c1') {
  const app = renderInApp(<InvoiceablePage />, { path: `/invoiceable${query}`, state: { clients, projects } });
  await screen.findByText('3 Entries');
  const go = async (action: string, ...ticked: readonly string[]) => {
    for (const name of ticked) await app.user.click(screen.getByLabelText(`Select ${name}`));
    await app.user.selectOptions(screen.getByLabelText('Bulk action'), action);
    await app.user.click(screen.getByRole('button', { name: 'Go' }));
  };
  return { ...app, go };
}

test('what an owner decides in another window on AI-assisted time is counted here, and ticks stay', async () => {
  const { store, user } = await open();
  act(() => store.setItem('companySettings', { ai_time_multiplier: 1 }));
  expect(sent('invoiceable-timers')).toHaveLength(1); // the server has counted with it
  await user.click(screen.getByLabelText('Select timer 2'));
  timers = timers.map((row) => ({ ...row, client_rate: 70 }));
  act(() => store.setItem('companySettings', { ai_time_multiplier: 0.5 }));
  await waitFor(() => expect(screen.getAllByText(/\$70/)).not.toHaveLength(0));
  expect(screen.getByLabelText<HTMLInputElement>('Select timer 2').checked).toBe(true);
});

test('sums up what waits, with the ticked contracts and what voided invoices had billed', async () => {
  const { user } = await open();
  await user.click(screen.getByLabelText('Select Care plan'));
  await user.click(screen.getByLabelText('Select timer 2'));
  const section = screen.getByRole('region', { name: 'Timers' });
  expect(textOnScreen(section)).toContain('2 selected01:00 (1)$1,180.00');
  expect(textOnScreen(section)).toContain(
    'Hourly: $290.00Contracts: $1,040.00Total: $1,330.00Includes voided: $1,380.00',
  );
});

test('what bills a cost of a client without a project names that client', async () => {
  timers = [timer(1), timer(2), timer(3, { is_item: true, project_id: null, notes: 'Posts' })];
  await open();
  const row = screen.getByRole('button', { name: 'Edit item: Posts' }).closest('tr');
  expect(row!.textContent).toContain(clients[0]!.name);
});

test('the price of a milestone that nobody has begun is billed only if that is meant', async () => {
  const milestone = { ...RETAINER, type: 'milestone', amount: 4200 };
  contracts = [RETAINER, { ...milestone, id: 4, name: 'Beta' }, { ...milestone, id: 5, name: 'Logo' }];
  const { user, go } = await open();
  const question = 'Nobody has tracked time yet for “Beta”.';
  await go('Add to Invoice', 'Care plan', 'Beta', 'Logo');
  await screen.findByText(question);
  await user.click(screen.getByRole('button', { name: 'Cancel' }));
  expect(screen.queryByRole('dialog')).toBeNull();
  await go('Create Invoice');
  await screen.findByText(question);
  expect(sent('get_invoice_id')).toEqual([]);
  await user.click(screen.getByRole('button', { name: 'Continue' }));
  await screen.findByRole('link', { name: 'Invoice #1014' });
});

test('two windows with one number make an invoice each, without a question', async () => {
  const { go } = await open();
  const other: NewInvoice = {
    client: 'c2',
    invoice_id: invoiceNumber('1014'),
    timers: [],
    contract_groups: [],
    start: null,
    end: null,
  };
  vi.mocked(Requests.prototype.post).mockImplementationOnce(async () => {
    const stale = nextNumber();
    invoices.set(stale, other); // the other window was quicker
    return { success: true, invoice_id: stale };
  });
  await go('Create Invoice', 'timer 1', 'Care plan');
  const link = await screen.findByRole('link', { name: 'Invoice #1015' });
  expect(link).toMatchObject({ target: '_blank', pathname: '/invoice/1015' });
  expect(invoices.get('1015')).toMatchObject({
    client: 'c1',
    timers: [1],
    contract_groups: [{ contract_id: 3, timer_ids: [] }],
  });
  expect(invoices.get('1014')).toBe(other);
});

test('of two windows that bill the same time under one number, only the quicker one has made the invoice', async () => {
  const { go } = await open();
  vi.mocked(Requests.prototype.post).mockImplementationOnce(async () => {
    const stale = nextNumber();
    answer('invoice/create', { invoice_id: stale, timers: [1] }); // by the other window
    return { success: true, invoice_id: stale };
  });
  await go('Create Invoice', 'timer 1');
  await screen.findByText('Billed already, on invoice 1014.');
  expect(screen.queryByRole('link', { name: /Invoice #/ })).toBeNull();
});

test('what another window has billed is said, and leaves the list; other ticks stay', async () => {
  const { go } = await open();
  bill([1], '1013');
  await go('Create Invoice', 'timer 1', 'timer 2');
  await screen.findByText('Billed already, on invoice 1014.');
  await screen.findByText('2 Entries');
  screen.getByText((_, element) => element?.tagName === 'P' && textOnScreen(element).startsWith('1 selected'));
  await go('Create Invoice');
  await screen.findByRole('link', { name: 'Invoice #1014' });
  expect(invoices.get('1014')?.timers).toEqual([2]);
});

test.each([
  ['is looked for at once', 0],
  ['is found with the next try when the server was out of reach', 1],
])('an invoice whose answer was lost %s, and there is one', async (_, looks) => {
  const { go } = await open();
  lost = { 'invoice/create': 1, 'invoice/1014': looks };
  await go('Create Invoice', 'timer 1', 'timer 2');
  if (looks > 0) {
    await screen.findByText(NO_ANSWER);
    expect(screen.queryByRole('link', { name: /Invoice #/ })).toBeNull();
    await go('Create Invoice');
  }
  await screen.findByRole('link', { name: 'Invoice #1014' });
  await screen.findByText('1 Entries');
  expect(sent('invoice/create')).toHaveLength(1);
  expect(invoices.size).toBe(1);
});

test.each([
  ['of all clients', '?anytime=1'],
  ['of all clients but one', '?client=c1&not_client=1'],
])('time %s makes no invoice until its client is chosen, which is one press', async (_, query) => {
  const { user, go } = await open(query);
  await go('Create Invoice', 'timer 1');
  const message = await screen.findByText('Please select one client to create invoice.');
  expect(sent('get_invoice_id')).toEqual([]);
  await user.click(within(message.parentElement!).getByRole('button', { name: clients[0]!.name }));
  await go('Create Invoice');
  await screen.findByRole('link', { name: 'Invoice #1014' });
  expect(invoices.get('1014')).toMatchObject({ client: 'c1', timers: [1] });
});

test('who adds to a paid invoice with an agreed total decides on that, and hears what it comes to', async () => {
  timers = [timer(1, { client_id: 'c2', client_name: 'Birch' }), timer(2), timer(3)];
  const { user, go } = await open();
  await go('Add to Invoice', 'timer 1');
  await user.click(await screen.findByRole('radio', { name: /1007/ }));
  const add = async (answer: string) => {
    await user.click(screen.getByRole('button', { name: 'Add to invoice' }));
    const question = await screen.findByRole('alertdialog', { name: 'Add to an invoice of Kestrel Outdoor?' });
    expect(question.textContent).toContain(
      'This is time for Birch. The invoice is paid, and becomes “Sent” again if its total is raised. The total of $700.00 was agreed on.',
    );
    await user.click(within(question).getByRole('button', { name: answer }));
  };
  await add('Cancel');
  expect(sent('invoice/add-timers/1007')).toEqual([]);
  await add('Raise the total');
  await screen.findByText('Invoice updated successfully.');
  await screen.findByText('Invoice #1007 comes to $700.00, and is “Paid”.'); // this server can't raise it
  expect(sent('invoice/add-timers/1007')).toMatchObject([{ timers: [1], raise_total: true }]);
});

test('a new rate can be undone, also for a timer that had none of its own', async () => {
  const { user, go } = await open();
  await go('Adjust Invoice Rate', 'Care plan');
  await screen.findByText('Please select timers that are not invoiced yet.');
  await go('Adjust Invoice Rate', 'timer 1', 'timer 2', 'timer 3');
  const dialog = await screen.findByRole('dialog', { name: 'Invoice Rate' });
  await user.type(within(dialog).getByLabelText(/Invoice Rate/), '150{Enter}');
  await screen.findByText('Adjust invoice rate successfully.');
  timers = timers.map((row) => ({ ...row, client_rate: 150 }));
  await user.click(screen.getByRole('button', { name: 'Undo' }));
  await waitFor(() =>
    expect(sent('timers/adjust-client-rate')).toEqual([
      { timers: '1,2,3', client_rate: 150 },
      { timers: '1', client_rate: '' },
      { timers: '2', client_rate: 140 },
      { timers: '3', client_rate: 100 },
    ]),
  );
});
