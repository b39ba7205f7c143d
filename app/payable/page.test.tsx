/*
 * Drives the whole payable page against a faked server, and checks what it shows, asks for and
 * sends. `timers` is what the server lists and `answers` overrides its reply to a path; tests
 * change both between steps to play lost answers and edits by others. Both are set anew before
 * each test. `open` renders the page and waits for its list, `take` ticks timers and starts a bulk
 * action, and `sent` gives the bodies posted to a path, in order.
 */
import { fireEvent, screen, waitFor, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { Requests } from '#core/api/Requests.ts';
import { saveFile } from '#core/api/saveFile.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { Timer } from '#core/records/timer.ts';
import type { AppState } from '#core/store/state.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleClient } from '#testing/samples/client.ts';
import { invoiceNumber } from '#testing/samples/invoice.ts';
import { ME, sampleCompanyUser } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { sampleWorkerPayment } from '#testing/samples/workerPayment.ts';
import { textOnScreen } from '#testing/textOnScreen.ts';
import PayablePage from './page.tsx';

vi.mock('#core/api/saveFile.ts', () => ({ saveFile: vi.fn() }));
// The tab is reduced to one button that asks for the timers of payment 5, which is the id of
// `PAYMENT`. It is drawn only while the tab is shown.
vi.mock('./payments/PayablePaymentsTab.tsx', () => ({
  PayablePaymentsTab: (props: { isShown: boolean; onShowTimersByPaymentId: (id: number) => void }) =>
    props.isShown && <button onClick={() => props.onShowTimersByPaymentId(5)}>$577.50</button>,
}));

/**
 * A reviewed, unpaid timer whose rate has a fraction of a cent. The day is built from the id, so
 * ids must have one digit: timer 2 is reported on 2027-01-02.
 */
const timer = (id: number, others: Partial<Timer> = {}): Timer =>
  sampleTimer({
    id,
    company_user_id: 7,
    report_at: `2027-01-0${id} 15:04:00`,
    reviewed_by_company_user_id: ME,
    user_rate: 33.333,
    client_rate: 50,
    project_id: 'p1',
    client_id: 'c1',
    ...others,
  });
const PAYMENT = sampleWorkerPayment({ id: 5, amount: 577.5, company_user_id: 7 });
/**
 * It has an `error` and no `message`. The tests use it where a request may or may not have reached
 * the server, unlike a refusal, which has a message.
 */
const NO_ANSWER: ServiceResult = { success: false, error: 'Offline' };

/** What the server holds. */
let timers: readonly Timer[];
/** What it answers besides, by path. */
let answers: Record<string, ServiceResult | Promise<ServiceResult>>;
const sent = (path: string) =>
  vi
    .mocked(Requests.prototype.post)
    .mock.calls.filter(([to]) => to === path)
    .map(([, body]) => body);

beforeEach(() => {
  // The page keeps its filters here, so those of one test would otherwise be found by the next.
  sessionStorage.clear();
  vi.setSystemTime('2027-01-15T12:00:00');
  // One timer has its own rate, one falls back to its user's default of 20, and one is paid
  // already.
  timers = [timer(1), timer(2, { user_rate: null, user: { default_user_rate: 20 } }), timer(3, { is_paid: true })];
  answers = {};
  vi.spyOn(Requests.prototype, 'get').mockResolvedValue(NO_ANSWER);
  // `timers` is read when the request comes, so a test that reassigns it changes the next answer
  // and not the rows on the screen.
  vi.spyOn(Requests.prototype, 'post').mockImplementation(async (path) => {
    const list = {
      success: true,
      timers,
      payments: [PAYMENT],
      past_uninvoiced: { count: 1, total_hours: 2.5 },
    } as const;
    // An entry in `answers` wins for its path and may be a promise. Without one, the list gets the
    // timers and every other path a bare success.
    return (await answers[String(path)]) ?? (path === 'payable-timers' ? list : { success: true });
  });
  return () => vi.useRealTimers();
});

async function open(state: Partial<AppState> = {}) {
  const app = renderInApp(<PayablePage />, {
    path: '/payable',
    state: {
      clients: [sampleClient({ name: 'Kestrel' })],
      projects: [sampleProject({ name: 'Trails', client_id: 'c1' })],
      company_users: [sampleCompanyUser({ id: 7, name: 'Theo' })],
      ...state,
    },
  });
  await listed();
  return app;
}
/**
 * Tests that go on with the rows wait for this after a change of filter, or they would read the
 * previous list.
 */
const listed = () => waitFor(() => expect(screen.getByRole('table').getAttribute('aria-busy')).toBe('false'));
/**
 * The word boundary keeps timer 1 from matching a timer 10.
 */
const cells = (id: number) =>
  within(screen.getByRole('button', { name: new RegExp(`^Edit timer ${id}\\b`) }).closest('tr')!)
    .getAllByRole('cell')
    .map(textOnScreen);
const head = (name: RegExp) => textOnScreen(screen.getByRole('columnheader', { name }));

test('tells what is earned and still owed, to the begun cent, and hides it by kind', async () => {
  timers = [timer(1, { invoice_id: invoiceNumber('1013') }), ...timers.slice(1)];
  const { store } = await open();
  // An hour at 33.333 is rounded up to 33.34. With the 20.00 of timer 2 that makes 53.34 unpaid,
  // and the paid timer 3 brings the total to 86.68.
  expect(head(/Unpaid/)).toBe('Unpaid: $53.34Total earned: $86.68');
  expect(cells(1).slice(2, 5)).toEqual(['1013', '$50.00 ($50.00)$33.34 ($33.33)', 'KestrelTrails']);
  // Timer 2 earns by the default rate of its user, while the brackets show that it has no rate of
  // its own.
  expect(cells(2)[3]).toBe('$50.00 ($50.00)$20.00 ($0.00)');
  expect(cells(3)[1]).toBe('3Paid');
  screen.getByText('You have 1 unpaid timer (2.5 hours) from before this period.');
  // A client may see the client rate but not what workers earn; for a worker, below, it is the
  // other way round.
  await waitFor(() => {
    store.setItem('presentationMode', 'client');
    expect([head(/Unpaid/), cells(1)[3]]).toEqual(['Unpaid: •••Total earned: •••', '$50.00 ($50.00)•••']);
  });
  await waitFor(() => {
    store.setItem('presentationMode', 'worker');
    expect(cells(1)[3]).toBe('•••$33.34 ($33.33)');
  });
});

test('asks for what each tab has chosen, and keeps it in the address and in the tab', async () => {
  const { user } = await open();
  const month = { is_invoiced: true, start: '2027-01-01', end: '2027-01-31' };
  await user.selectOptions(screen.getByLabelText('Members'), 'Theo');
  await user.click(screen.getByRole('button', { name: 'Last Month' }));
  await user.click(screen.getByRole('tab', { name: 'Payments' }));
  // Each tab has its own filter, so the member and the month chosen for the timers are gone from
  // the address here.
  expect(location.search).toBe('?start=2027-01-01&end=2027-01-31');
  await user.click(screen.getByLabelText('Anytime'));
  expect(screen.getByLabelText('Start Date')).toMatchObject({ value: '' });
  // A start date ends "Anytime", and the end of the present month comes back with it.
  fireEvent.change(screen.getByLabelText('Start Date'), { target: { value: '2026-05-04' } });
  await user.click(screen.getByRole('tab', { name: 'Timers' }));
  await listed();
  await user.click(screen.getByRole('tab', { name: 'Coinbase' }));
  await user.click(screen.getByRole('tab', { name: 'Timers' }));
  await listed();
  const december = { is_invoiced: true, start: '2026-12-01', end: '2026-12-31', user: ['7'] };
  // In order: the opening, the member, last month, the Payments tab, "Anytime", the start date,
  // the return to Timers with its old choice, and the return from Coinbase. The last one repeats
  // the same filter on purpose.
  expect(sent('payable-timers')).toEqual([
    month,
    { ...month, user: ['7'] },
    december,
    month,
    { is_invoiced: true, anytime: true },
    { ...month, start: '2026-05-04' },
    december,
    december, // some may have been paid from Coinbase
  ]);
  expect(location.search).toBe('?user=7&start=2026-12-01&end=2026-12-31');
  // Coinbase was visited too, but has no filter to keep.
  expect(Object.keys(JSON.parse(sessionStorage.getItem('report_filters_payable')!))).toEqual([
    'timers',
    'payments',
    'insight',
  ]);
});

test('lists the timers of a payment, under its name, until the filter is changed', async () => {
  const { user } = await open();
  await user.click(screen.getByRole('tab', { name: 'Payments' }));
  await user.click(screen.getByRole('button', { name: '$577.50' }));
  await screen.findByText('Timers of the payment of $577.50 to Theo');
  await listed();
  // The first two requests are the opening and the Payments tab. The third names the payment
  // alone, without a period that could leave out some of its timers.
  expect(sent('payable-timers').slice(2)).toEqual([{ payment_id: 5 }]);

  // When the next filter fails to load, the old rows stay, and the notice has to say whose they
  // are.
  answers['payable-timers'] = NO_ANSWER;
  await user.click(screen.getByLabelText('Show Paid'));
  await screen.findByText(/You still see those of the payment of \$577.50 to Theo\./);
  expect(sent('payable-timers')[3]).toMatchObject({ show_paid: true });
  // This throws unless the row of timer 1 is still listed.
  cells(1);
  delete answers['payable-timers'];
  await user.click(screen.getByRole('button', { name: 'Try again' }));
  await waitFor(() => expect(screen.queryByRole('alert')).toBeNull());
});

test('before there is an answer nothing is $0.00, and nothing can be done', async () => {
  answers['payable-timers'] = { success: false, message: 'Closed for today.' };
  await open();
  // A dash stands for a sum that isn't known, where $0.00 would say that nothing is owed.
  expect(head(/Unpaid/)).toBe('Unpaid: —Total earned: —');
  screen.getByText("Couldn't load the payable timers. Closed for today.");
  expect(screen.getByRole('button', { name: 'Go' })).toMatchObject({ disabled: true });
  // This text would claim that the server had answered with an empty list.
  expect(screen.queryByText('No data available')).toBeNull();
});

test('the payments of a visit go with it, since the next one may fail to load its own', async () => {
  const { store, unmount } = await open();
  expect(store.now().payments).toEqual([PAYMENT]);
  unmount();
  expect(store.now().payments).toEqual([]);
});

/** Ticks timers and takes a bulk action. */
async function take({ user }: Awaited<ReturnType<typeof open>>, action: string, ids: readonly number[]) {
  // A click toggles, so the timers given must not be ticked yet. An empty list leaves the
  // selection as it is.
  for (const id of ids) await user.click(screen.getByLabelText(new RegExp(`^Select timer ${id}\\b`)));
  await user.selectOptions(screen.getByLabelText('Bulk action'), action);
  await user.click(screen.getByRole('button', { name: 'Go' }));
}

test('exports the ticked timers that are still listed, in the order of the answer', async () => {
  const app = await open();
  // With nothing ticked there is nothing to export.
  await take(app, 'Download CSV', []);
  expect(saveFile).not.toHaveBeenCalled();
  // The server now lists timer 2 before timer 3 and no longer has timer 1. All three are ticked on
  // the old list, and "Show Paid" then loads the new one, so timer 1 must be missing from the
  // file.
  timers = [
    timer(2, { user_rate: 0, duration: 3599, invoice_duration: 5400, invoice_notes: 'Map', company_user_id: 70 }),
    timer(3),
  ];
  await app.user.click(screen.getByLabelText('Select all'));
  await app.user.click(screen.getByLabelText('Show Paid'));
  await listed();
  await take(app, 'Download CSV', []);
  await waitFor(() => expect(saveFile).toHaveBeenCalled());
  const [file, name] = vi.mocked(saveFile).mock.lastCall!;
  // The name is made from the faked time, 2027-01-15 12:00:00.
  expect(name).toBe('payable20270115120000.csv');
  // The invoiced 5400 seconds are 1.5 hours, which at 50 make $75.00, while the time column tells
  // the 3599 seconds worked as 1 hour. User 70 isn't in the store and so has no name. The hour of
  // the report is left open, and the empty last entry comes from the line break at the end.
  expect((await file.text()).split('\r\n')).toEqual([
    expect.stringMatching(
      /"ID","Invoice #","Status","Total Amount \(Client Rate\)","Earned Amount \(User Rate\)","Client","Project","Report_at","User","Time","Task","Note"$/,
    ),
    expect.stringMatching(
      /^2,"","","\$75\.00 \(\$50\.00\)","\$0\.00 \(\$0\.00\)","Kestrel","Trails","2027-01-02 \d+:04 [AP]M","",1,"null","Map"$/,
    ),
    expect.stringContaining('"$33.34 ($33.33)"'),
    '',
  ]);
});

test.each([
  [{ reviewed_by_company_user_id: null }, 'You are attempting to pay timers that have not been reviewed.'],
  [{ is_paid: true }, 'You are attempting to pay timers that are paid already.'],
])('timers with %o are not paid', async (fields, message) => {
  // One such timer among the ticked ones is enough to stop the whole payment before its dialog
  // opens.
  timers = [timer(1), timer(2, fields)];
  await take(await open(), 'Create Payment', [1, 2]);
  await screen.findByText(message);
  expect(screen.queryByRole('dialog')).toBeNull();
});

test('a payment whose answer was lost is found at the next try, made once, and listed by "Open"', async () => {
  const app = await open();
  await take(app, 'Create Payment', [1, 2]);
  const dialog = await screen.findByRole('dialog', { name: 'Apply Payment' });
  // The lookahead keeps out labels that begin with "Amount to". The value is 33.34 + 20.00.
  expect(within(dialog).getByLabelText(/^Amount\b(?! to)/)).toMatchObject({ value: '53.34' });
  answers['timers/markpaid'] = NO_ANSWER;
  const save = () => app.user.click(within(dialog).getByRole('button', { name: 'Save Without Payment Info' }));
  await save();
  await within(dialog).findByRole('alert');
  // The payment did reach the server, and only its answer was lost.
  timers = timers.map((row) => ({ ...row, is_paid: true }));
  await save();
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  // The second try must find the timers paid and end as a success; another post would pay them
  // twice.
  expect(sent('timers/markpaid')).toEqual([
    { timers: [1, 2], paymentData: { amount: 53.34, skip_payment_info: true } },
  ]);
  expect(cells(1)[1]).toBe('1Paid');
  expect(screen.queryByText('selected')).toBeNull();

  await app.user.click(await screen.findByRole('button', { name: 'Open' }));
  await screen.findByRole('button', { name: '$577.50' });
  // "Open" leads to the Payments tab and turns on "Show Paid" there, since the new payment might
  // not be listed otherwise. The filter of the Timers tab stays as it was, which the end of this
  // test checks.
  expect(sent('payable-timers').at(-1)).toMatchObject({ start: '2027-01-01', end: '2027-01-31', show_paid: true });
  await app.user.click(screen.getByRole('tab', { name: 'Timers' }));
  expect(screen.getByLabelText('Show Paid')).toMatchObject({ checked: false });
});

test("a payment that never arrived isn't taken for the one that somebody else has made meanwhile", async () => {
  const app = await open();
  await take(app, 'Create Payment', [1, 2]);
  const dialog = await screen.findByRole('dialog', { name: 'Apply Payment' });
  answers['timers/markpaid'] = NO_ANSWER;
  const save = () => app.user.click(within(dialog).getByRole('button', { name: 'Save Without Payment Info' }));
  await save();
  await within(dialog).findByRole('alert');
  // The timers now belong to payment 5 of $577.50, and not to one of the $53.34 tried here. The
  // dialog must stay open and say so, instead of closing as if its own payment had been made.
  timers = timers.map((row) => ({ ...row, is_paid: true, payment_id: PAYMENT.id }));
  await save();
  await within(dialog).findByText(/^These timers are paid by now\./);
});

test('nothing is paid or reviewed that was changed since it stood on the screen, and the next try takes the newest', async () => {
  const app = await open();
  await take(app, 'Create Payment', [1, 2]);
  const dialog = await screen.findByRole('dialog', { name: 'Apply Payment' });
  await app.user.type(within(dialog).getByLabelText(/Transaction ID/), 'W-1');
  const amount = within(dialog).getByLabelText(/^Amount\b(?! to)/);
  await app.user.clear(amount);
  await app.user.type(amount, '53.34'); // all of it, as it stood there
  const save = () => app.user.click(within(dialog).getByRole('button', { name: 'Save' }));
  const [first, ...others] = timers;
  // Somebody makes timer 1 two hours long while the dialog is open. Two hours at 33.333 come to
  // 66.67, and with the 20.00 of timer 2 to 86.67.
  timers = [{ ...first!, duration: 7200 }, ...others];
  await save();
  await within(dialog).findByText(
    'Changed since: timer 1 of Theo, from 01:00 to 02:00. Nothing was paid. $86.67 can be paid now.',
  );
  expect(sent('timers/markpaid')).toEqual([]);
  // The check before paying looks beyond the filter on the screen: from two days before the first
  // timer to a year after the faked present, for this user alone.
  const anew = { start: '2026-12-30', end: '2028-01-15', user: [7] };
  expect(sent('payable-timers')).toContainEqual(expect.objectContaining(anew));
  // The amount typed was the full sum, so it follows to the new one. The transaction ID is kept
  // for the next try.
  expect(amount).toMatchObject({ value: '86.67' });
  await save();
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  const paymentData = expect.objectContaining({ amount: 86.67, check_no: 'W-1' });
  expect(sent('timers/markpaid')).toEqual([{ timers: [1, 2], paymentData }]);

  // The server goes back to one hour while the screen still shows two, so the review has to be
  // refused as well.
  timers = [first!, ...others];
  await take(app, 'Mark Reviewed', [1]);
  await screen.findByText('Changed since: timer 1 of Theo, from 02:00 to 01:00. Nothing was marked as reviewed.');
  await listed();
  // The selection and the action outlast the refusal, so "Go" alone repeats them, now with the
  // newest duration on the screen.
  await app.user.click(screen.getByRole('button', { name: 'Go' }));
  await waitFor(() => expect(sent('timers/markreviewed')).toEqual([{ timers: [1] }]));
});

test('time without a rate is paid by a lump sum alone', async () => {
  // Without a rate of its own or a default one, no sum can be worked out from the time.
  timers = [timer(1, { user_rate: null })];
  const app = await open();
  await take(app, 'Create Payment', [1]);
  const dialog = await screen.findByRole('dialog', { name: 'Apply Payment' });
  await app.user.click(within(dialog).getByRole('button', { name: 'Save Without Payment Info' }));
  await within(dialog).findByText('Theo has no rate yet. Set it first, or enter a lump sum.');
  // The refusal comes before anything is sent; the same button works once a sum is entered.
  expect(sent('timers/markpaid')).toEqual([]);
  const amount = within(dialog).getByLabelText(/^Amount\b(?! to)/);
  await app.user.clear(amount);
  await app.user.type(amount, '300');
  await app.user.click(within(dialog).getByRole('button', { name: 'Save Without Payment Info' }));
  await waitFor(() => expect(sent('timers/markpaid')).toHaveLength(1));
});

test('time is marked unpaid only after a question that names its sum, also when the answer is lost', async () => {
  // The paid timer 3 belongs to payment 5, so that the question can name the payment that would go
  // with it.
  timers = timers.map((row) => ({ ...row, payment_id: row.is_paid ? PAYMENT.id : null }));
  const app = await open();
  await take(app, 'Mark Unpaid', [3]);
  const question = await screen.findByRole('alertdialog', { name: 'Mark 1 timer unpaid?' });
  expect(question.textContent).toContain('$33.34');
  await within(question).findByText(
    /^A payment is deleted with its last timer:\s\$577\.50 to Theo on Jan 5, 2026 \(ACH-55207\)$/,
  );
  // Up to here the question was only asked.
  expect(sent('timers/markunpaid')).toEqual([]);
  answers['timers/markunpaid'] = NO_ANSWER;
  // The server has made the change although its answer is lost, so the page can learn of it only
  // by loading the list again.
  timers = timers.map((row) => ({ ...row, is_paid: false }));
  screen.getByText('selected');
  await app.user.click(within(question).getByRole('button', { name: 'Mark Unpaid' }));
  // The selection goes once the change is found to be made, without a second post.
  await waitFor(() => expect(screen.queryByText('selected')).toBeNull());
  expect(sent('timers/markunpaid')).toEqual([{ timers: [3] }]);
  expect(cells(3)[1]).toBe('3');
});

test('"Undo" gives each timer its own rate back, unless somebody has changed it since', async () => {
  timers = [timer(1), timer(2, { user_rate: null }), timer(3), timer(4)];
  const app = await open();
  await take(app, 'Adjust User Rate', [1, 2, 3]);
  const dialog = await screen.findByRole('dialog', { name: 'User Rate' });
  await app.user.clear(within(dialog).getByLabelText(/User Rate/));
  await app.user.type(within(dialog).getByLabelText(/User Rate/), '40');
  await app.user.click(within(dialog).getByRole('button', { name: 'Confirm' }));
  await screen.findByText('Adjust user rate successfully.');
  expect(cells(2)[3]).toContain('$40.00 ($40.00)');
  // Timers 1 and 2 still have the 40 that was set here, but somebody has since given timer 3 a
  // rate of 45.
  timers = timers.map((row) => ({ ...row, user_rate: row.id === 3 ? 45 : 40 }));
  await app.user.click(screen.getByRole('button', { name: /Undo/ }));
  // The adjustment sends all ids at once, while "Undo" needs a request for each former rate. Timer
  // 2 had none and gets an empty one, and timer 3 is left out.
  await waitFor(() =>
    expect(sent('timers/adjust-user-rate')).toEqual([
      { timers: '1,2,3', user_rate: 40 },
      { timers: '1', user_rate: 33.333 },
      { timers: '2', user_rate: '' },
    ]),
  );
  await screen.findByText('Not undone for 1 timer changed since.');
});

test('"Undo" takes the review away from those that had none and are not paid yet', async () => {
  timers = [timer(1), timer(2, { reviewed_by_company_user_id: null }), timer(3, { reviewed_by_company_user_id: null })];
  const app = await open();
  await take(app, 'Mark Reviewed', [1, 2, 3]);
  // All three ids are sent, but only the two that had no review are counted.
  await screen.findByText('2 timers marked as reviewed');
  expect(sent('timers/markreviewed')).toEqual([{ timers: [1, 2, 3] }]);
  // Timer 3 has been paid since, so it keeps its review. Timer 1 was reviewed before and isn't
  // touched, which leaves timer 2 alone to undo.
  timers = [timer(1), timer(2), timer(3, { is_paid: true })];
  // A refusal of the undoing must reach the screen in the server's own words.
  answers.review_timer = { success: false, message: 'This timer is still running.' };
  await app.user.click(screen.getByRole('button', { name: /Undo/ }));
  await screen.findByText('This timer is still running.');
  expect(sent('review_timer')).toEqual([{ timer_id: 2, reviewed_by_company_user_id: null }]);
});
