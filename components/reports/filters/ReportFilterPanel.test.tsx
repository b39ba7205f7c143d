/*
 * Runs the whole filter panel in the app with a small set of records and checks three things
 * against each other: the question handed to onChangeFilter, the address of the page, and what the
 * lists and chips show. Each test opens an address, acts as a user would, and reads the last
 * question through asked(). The date is fixed in May 2024, so the default period is known.
 */
import { act, fireEvent, screen, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { beforeEach, expect, test, vi } from 'vitest';
import { Requests } from '#core/api/Requests.ts';
import type { Client } from '#core/records/client.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleClient } from '#testing/samples/client.ts';
import { sampleCompanyUser } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { ReportFilterPanel } from './ReportFilterPanel.tsx';
import { loadReportFilters } from './reportFilterStore.ts';
import { useChosenProjects } from './useChosenProjects.ts';

const client = (id: string, name: string, others: Partial<Client> = {}) => sampleClient({ id, name, ...others });
/**
 * One client for each case: Kestrel has a status that still counts as active, Kids is billed
 * through Dental, and Old Press is hidden while just active clients are listed.
 */
const CLIENTS = [
  client('1', 'Kestrel', { status: 'churn-risk' }),
  client('2', 'Dental'),
  client('3', 'Kids', { parent_client_id: '2', billable_client_id: '2' }),
  client('4', 'Old Press', { status: 'archived' }),
];
const PROJECTS = [
  sampleProject({ id: 'p1', name: 'Trails', client_id: '1' }),
  sampleProject({ id: 'p2', name: 'Booking', client_id: '2' }),
];
/**
 * Only Theo is listed at first: Ines is inactive and Grace is a guest.
 */
const PEOPLE = [
  sampleCompanyUser({ id: 7, name: 'Theo' }),
  sampleCompanyUser({ id: 8, name: 'Ines', status: 'inactive' }),
  sampleCompanyUser({ id: 9, name: 'Grace', user_role: 'guest_user' }),
];

/**
 * Stands for the owner of the panel, which would load the report; its calls are the questions
 * asked.
 */
const ask = vi.fn();
const asked = () => ask.mock.lastCall?.[0];

function Page() {
  return (
    <ReportFilterPanel
      {...useChosenProjects('invoiceable')}
      onChangeFilter={ask}
      hiddenReviewed={{ count: 2, total_hours: 3.5 }}
    />
  );
}

/**
 * Returns the store, so that a test can change records or settings after the first render.
 */
function open(address: string, clients: readonly Client[] = CLIENTS) {
  return renderInApp(<Page />, { path: address, state: { clients, projects: PROJECTS, company_users: PEOPLE } }).store;
}

const list = (name: string) => within(screen.getByRole('listbox', { name }));
/** The last words of each row; before them stand initials and acronyms. */
const rows = (name: string) =>
  list(name)
    .getAllByRole('option')
    .map((row) => row.lastChild!.textContent);
/**
 * Uses queryAll, since having no chips is a valid result.
 */
const chips = () =>
  screen.queryAllByRole('button', { name: /^Remove / }).map((chip) => chip.getAttribute('aria-label'));

// Filters are kept in sessionStorage, so one test would otherwise start with the choices of
// another. Without fake timers, setSystemTime fixes just the date, and userEvent can go on waiting
// in real time. The returned function runs after each test and brings the real date back.
beforeEach(() => {
  sessionStorage.clear();
  ask.mockClear();
  vi.setSystemTime('2024-05-15T12:00:00');
  vi.spyOn(Requests.prototype, 'get').mockResolvedValue({ success: false, message: 'Offline' });
  return () => vi.useRealTimers();
});

test('what is clicked is asked for, and kept in the address and in the tab', async () => {
  const user = userEvent.setup();
  // The panel has no filter for task_id: it must stay in the address but not get into the
  // question.
  open('/invoiceable?task_id=5');
  const may = { start: '2024-05-01', end: '2024-05-31', show_reviewed: 0 };
  // Comparing all calls shows that opening the page asks just once.
  expect(ask.mock.calls).toEqual([[may]]);
  expect(rows('Clients')).toEqual(['All Clients', 'Kestrel', 'Dental']);
  expect(rows('Projects')).toEqual(['All Projects']);
  expect(rows('Users')).toEqual(['All Users', 'Theo']);

  await user.click(list('Clients').getByText('Dental'));
  // Dental brings along Kids, which is billed through it, while the address below names client 2
  // alone.
  expect(asked()).toEqual({ ...may, client: ['2', '3'] });
  expect(rows('Projects')).toEqual(['All Projects', 'Booking', 'Booking']); // of Dental, and of Kids → Dental
  // Both rows are the same project, p2, so either one would do.
  await user.click(list('Projects').getAllByText('Booking')[0]!);
  screen.getByText('2 reviewed timers (3.5 hours) of this period wait for an invoice, too.');
  await user.click(screen.getByRole('button', { name: 'Show' }));
  expect(screen.getByLabelText('Show Reviewed')).toHaveProperty('checked', true);
  expect(asked()).toEqual({ ...may, client: ['2', '3'], project: ['p2'], show_reviewed: 1 });
  expect(location.search).toBe('?task_id=5&client=2&project=p2&start=2024-05-01&end=2024-05-31&show_reviewed=1');
  expect(loadReportFilters('invoiceable')).toMatchObject({ selectedClients: ['2'], showReviewed: true });
  // What is kept belongs to one page; the review page must not take it over.
  expect(loadReportFilters('timer-review')).toBeUndefined();
});

test('the address alone sets the panel; chips name what it chose and take it out again', async () => {
  // These kept choices must lose against an address that has filters: neither p1 nor the exclusion
  // turns up in the question.
  sessionStorage.setItem('report_filters_invoiceable', JSON.stringify({ selectedProjects: ['p1'], notUser: true }));
  const user = userEvent.setup();
  open('/invoiceable?client=1,4&user=7,gone&use_start_date=0&start=2024-02-01&end=2024-02-10');
  // The start day is missing although the address has one, because use_start_date=0 switches it
  // off. The unknown user "gone" is still asked for, but gets no chip.
  const filter = {
    client: ['1', '4'],
    user: ['7', 'gone'],
    use_start_date: false,
    end: '2024-02-10',
    show_reviewed: 0,
  };
  expect(ask.mock.calls).toEqual([[filter]]);
  expect(chips()).toEqual(['Remove Kestrel', 'Remove Old Press', 'Remove Theo']);
  expect(list('Users').getByRole('option', { selected: true }).textContent).toContain('Theo');
  expect([screen.getByLabelText('Start Date'), screen.getByLabelText('End Date')]).toMatchObject([
    { value: '' },
    { value: '2024-02-10' },
  ]);

  // This order passes the focus in each possible way: from Old Press on to Theo, from Theo back to
  // Kestrel, and from the last chip to the list of clients.
  for (const chip of ['Remove Old Press', 'Remove Theo', 'Remove Kestrel']) {
    await user.click(screen.getByRole('button', { name: chip }));
  }
  expect(chips()).toEqual([]);
  expect(document.activeElement).toBe(screen.getByRole('listbox', { name: 'Clients' }));
  expect(rows('Projects')).toEqual(['All Projects']);
  // The unknown user has no chip to remove, so it outlasts the others.
  expect(asked()).toEqual({ user: ['gone'], use_start_date: false, end: '2024-02-10', show_reviewed: 0 });
});

test('clients that come later complete the question once', async () => {
  // Without records, the id from the address is asked for as it is.
  const store = open('/invoiceable?client=2', []);
  expect(asked()).toMatchObject({ client: ['2'] });
  act(() => store.setItem('clients', CLIENTS));
  expect(asked()).toMatchObject({ client: ['2', '3'] });
  // The same clients in another order give the same question, so there must be no third call.
  act(() => store.setItem('clients', CLIENTS.toReversed()));
  expect(ask).toHaveBeenCalledTimes(2);
});

test('a client that is taken out leaves the address, though another one still brings it along', async () => {
  const user = userEvent.setup();
  open('/invoiceable?client=2,3');
  await user.click(screen.getByRole('button', { name: 'Remove Kids' }));
  expect(asked()).toMatchObject({ client: ['2', '3'] });
  // The "&" right after the 2 proves that 3 is gone from the address, though the question still
  // holds it through Dental.
  expect(location.search).toContain('client=2&');
});

test('the lists hear the keys: Enter takes an entry alone, with Ctrl beside the others', async () => {
  const user = userEvent.setup();
  open('/invoiceable');
  act(() => screen.getByRole('listbox', { name: 'Clients' }).focus());
  // The first arrow passes "All Clients" and lands on Kestrel, which Enter takes alone; Ctrl with
  // Enter then adds Dental.
  await user.keyboard('{ArrowDown}{Enter}{ArrowDown}{Control>}{Enter}{/Control}');
  expect(chips()).toEqual(['Remove Kestrel', 'Remove Dental']);
  // Back on Kestrel, the same keys take it out again.
  await user.keyboard('{ArrowUp}{Control>}{Enter}{/Control}');
  expect(chips()).toEqual(['Remove Dental']);
});

test('a day is used once it is entered, and open when cleared; Anytime ends with the next day', async () => {
  const user = userEvent.setup();
  open('/invoiceable');
  const start = screen.getByLabelText('Start Date');
  // Sets the whole day in one event, as a date field reports it, instead of typing its parts.
  const enter = (day: string) => fireEvent.change(start, { target: { value: day } });

  enter('2024-04-20');
  expect(asked()).toMatchObject({ start: '2024-04-20', end: '2024-05-31' });
  await user.click(screen.getAllByRole('button', { name: 'Clear date' })[0]!);
  expect(asked()).toEqual({ use_start_date: false, end: '2024-05-31', show_reviewed: 0 });
  expect(document.activeElement).toBe(start);

  await user.click(screen.getByLabelText('Anytime'));
  const anytime = { use_start_date: false, use_end_date: false, anytime: true, show_reviewed: 0 };
  expect(asked()).toEqual(anytime);
  // Just the start is closed again: Anytime opened both ends, and entering a day touches only its
  // own.
  enter('2024-04-20');
  expect(asked()).toEqual({ start: '2024-04-20', use_end_date: false, show_reviewed: 0 });

  await user.click(screen.getByRole('button', { name: 'Last Month' }));
  expect(asked()).toEqual({ start: '2024-04-01', end: '2024-04-30', show_reviewed: 0 });
});

test('a month that nobody chose is over at the next visit; one that was chosen stays', async () => {
  const user = userEvent.setup();
  open('/invoiceable');
  // Comes back to the page in another month without filters in the address. pushState fires no
  // event, so popstate is sent by hand to make the app notice.
  const visitIn = (month: string) => {
    vi.setSystemTime(`${month}-01T08:00:00`);
    history.pushState(null, '', '/invoiceable');
    act(() => void window.dispatchEvent(new PopStateEvent('popstate')));
  };
  // May was just the default, so the visit in June gets June.
  visitIn('2024-06');
  expect(asked()).toMatchObject({ start: '2024-06-01', end: '2024-06-30' });
  expect(location.search).toBe('?start=2024-06-01&end=2024-06-30');

  await user.click(screen.getByRole('button', { name: 'Last Month' }));
  // Last Month was clicked in June and means May; in July it must still be May, not June.
  visitIn('2024-07');
  expect(asked()).toMatchObject({ start: '2024-05-01', end: '2024-05-31' });
  expect(location.search).toBe('?start=2024-05-01&end=2024-05-31');
});

test("viewers in another zone are told whose days the report counts, which near midnight aren't their clock's", () => {
  const store = open('/invoiceable');
  const hint = () => screen.queryByText(/^Days are those of /)?.textContent;
  const countIn = (timezone: string) =>
    act(() => store.setItemFn('companySettings', (settings) => ({ ...settings, timezone })));
  countIn(Intl.DateTimeFormat().resolvedOptions().timeZone);
  expect(hint()).toBeUndefined();
  // This zone is at UTC+14, so it is hardly that of the machine that runs the tests.
  countIn('Pacific/Kiritimati');
  expect(hint()).toBe('Days are those of Pacific/Kiritimati, times those of your clock.');
});
