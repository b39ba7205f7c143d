import { act, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { PageEvents } from '#core/navigation/pageEvents.ts';
import type { UserData } from '#core/records/person.ts';
import { getOwnerSummary } from '#core/services/home.ts';
import { address, renderInApp } from '#testing/renderInApp.tsx';
import { sampleOwnerSummary } from '#testing/samples/ownerSummary.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { textOnScreen } from '#testing/textOnScreen.ts';
import OwnerHomePage from './page.tsx';

vi.mock('#core/services/home.ts', () => ({ getOwnerSummary: vi.fn() }));
type AddProject = PageEvents['add-project'];
const server = vi.mocked(getOwnerSummary);

const NOTHING = sampleOwnerSummary();
const task = (id: string) => ({ id, title: `Task ${id}`, project: '' });
const client = (name: string) => ({ id: name, name });

beforeEach(() => void server.mockReset().mockResolvedValue({ success: true, ...NOTHING }));
afterEach(() => void vi.useRealTimers());

function open(role: UserData['role'] = 'admin') {
  return renderInApp(<OwnerHomePage />, { state: { userData: sampleUserData({ role }) } });
}

/** The text of a card, such as "Start here 4 Answer the jury new". */
const card = (title: string) =>
  Array.from(screen.getByRole('heading', { name: title }).closest('section')!.querySelectorAll('*'))
    .filter((element) => element.children.length === 0 && element.textContent)
    .map((element) => element.textContent)
    .join(' ');

test('each card says what needs the owner', async () => {
  server.mockResolvedValue({
    success: true,
    ...NOTHING,
    sections: {
      ...NOTHING.sections,
      since_last_login: {
        has_activity: true,
        totals: { new_comments: 14, status_changes: 0, payments: 3, invoices: 1 },
      },
      start_here: [{ task: { ...task('a/b'), title: '' }, signals: ['due today', 'urgent'] }],
      waiting_on_me: [
        { task: task('2'), days_waiting: 4, note: ' the pictures ' },
        { task: task('3'), days_waiting: 0 },
      ],
      in_review: [task('4')],
      client_attention: [
        { client: client('Alder Bakery'), drop_pct: 41.6, tone: 'at_risk', signals: ['Quiet', 'Smaller invoice'] },
        { client: client('Birch & Co'), tone: 'watch', signals: [] },
      ],
      past_due: [{ client: client('Marlow Yachts'), total_owed: 12480.6, unapplied: 1200, oldest_days: 41 }],
    },
    totals: { start_here: 9, priority: 0, client_attention: 2, past_due: 1, past_due_amount: 12480.6 },
  });
  const { store } = open();
  await screen.findByText('14 new comments, 3 payments, 1 new invoices');
  expect(card('Start here')).toBe('Start here 9 Untitled task due today');
  expect(card('Waiting on you')).toBe('Waiting on you 3 Task 2 4d Task 3 waiting Task 4 in review');
  expect(card('Clients to watch')).toBe('Clients to watch 2 42% Alder Bakery Quiet · Smaller invoice Birch & Co');
  expect(card('Overdue invoices')).toBe('Overdue invoices 1 $12,481 Marlow Yachts $1,200.00 not applied yet $12,481');
  const debt = screen.getByText('Marlow Yachts').closest('li')!;
  expect(debt.textContent).toBe('Marlow Yachts$1,200.00 not applied yet$12,481 · 41d');
  act(() => store.setItem('presentationMode', 'worker'));
  expect(textOnScreen(debt)).toBe('Marlow Yachts••• not applied yet••• · 41d');
  expect(screen.getByRole('link', { name: /Untitled/ }).getAttribute('href')).toBe('/?task_id=a%2Fb');
  await userEvent.hover(screen.getByText('4d'));
  expect(screen.getByRole('tooltip').textContent).toBe('Waiting on you for: the pictures');
});

test('without anything to do the cards say so, and count nothing', async () => {
  open();
  await screen.findByText('Updated just now');
  expect(screen.getAllByRole('heading', { level: 2 }).map(({ textContent }) => card(textContent))).toEqual([
    'Start here Nothing ready to pick up right now.',
    'Waiting on you No one is blocked on you.',
    'Blocked & why Nothing stuck right now.',
    "Clients to watch Every client's workload looks steady.",
    'Overdue invoices No past-due invoices.',
    'Top priority, all clients Nothing on the board.',
  ]);
});

test('of a card with thousands of rows only those in view are drawn', async () => {
  const blocked = Array.from({ length: 3000 }, (_, at) => ({ task: task(`${at}`), signals: [] }));
  server.mockResolvedValue({ success: true, ...NOTHING, sections: { ...NOTHING.sections, blocked } });
  vi.spyOn(HTMLElement.prototype, 'offsetHeight', 'get').mockReturnValue(48);
  open();
  await screen.findByText('Task 0');
  await waitFor(() => expect(screen.queryByText('Task 99')).toBeNull());
});

test('a failed load is told, and the cards promise nothing until the next one succeeds', async () => {
  server.mockResolvedValueOnce({ success: false });
  open();
  expect((await screen.findByRole('alert')).textContent).toContain("Couldn't load your home.");
  expect(card('Overdue invoices')).toBe('Overdue invoices');
  await userEvent.click(screen.getByRole('button', { name: 'Refresh' }));
  await waitFor(() => expect(card('Overdue invoices')).toBe('Overdue invoices No past-due invoices.'));
  expect(screen.queryByRole('alert')).toBeNull();
});

test.each([
  ['a member, without a request', 'user', 0],
  ['whom the server refuses', 'admin', 1],
] as const)('the page is closed to %s', async (_, role, requests) => {
  server.mockResolvedValue({ success: false, status: 403, message: 'This overview is Admin Only.' });
  open(role);
  await screen.findByText('Owner Home is available to company admins. Ask an admin for access.');
  expect(server.mock.calls.length).toBe(requests);
});

test('whoever comes back finds fresh cards, unless they are half a minute old at most', async () => {
  vi.useFakeTimers();
  const { container } = open();
  const comeBack = () =>
    act(() => {
      window.dispatchEvent(new Event('blur'));
      window.dispatchEvent(new Event('focus'));
    });
  await act(() => vi.advanceTimersByTimeAsync(0));
  await act(() => vi.advanceTimersByTimeAsync(20_000));
  comeBack();
  expect(server).toHaveBeenCalledTimes(1);
  server.mockResolvedValue({ success: false });
  await act(() => vi.advanceTimersByTimeAsync(11_000));
  await comeBack();
  expect(server).toHaveBeenCalledTimes(2);
  expect(screen.queryByRole('alert')).toBeNull();
  expect(container.querySelector('.tlm-spinner')).toBeNull();
});

test('in a company without projects the first one is the next step, and is shown once it is there', async () => {
  window.addEventListener('add-project', (event) => (event as CustomEvent<AddProject>).detail.onAdded('p/1'), {
    once: true,
  });
  const { user } = renderInApp(<OwnerHomePage />, { state: { projectsAge: () => 0 } });
  await user.click(await screen.findByRole('button', { name: 'Add a project' }));
  expect(address()).toBe('/projects?id=p%2F1');
});
