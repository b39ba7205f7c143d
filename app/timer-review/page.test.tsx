import { act, screen, waitFor, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { beforeEach, expect, test, vi } from 'vitest';
import { Requests } from '#core/api/Requests.ts';
import type { Timer } from '#core/records/timer.ts';
import { type AppStore } from '#core/store/createAppStore.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleClient } from '#testing/samples/client.ts';
import { sampleContract } from '#testing/samples/contract.ts';
import { ME } from '#testing/samples/person.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { textOnScreen } from '#testing/textOnScreen.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import TimerReviewPage from './page.tsx';

vi.mock('#ui/toasts/toasts.ts', () => ({ toastError: vi.fn(), toastSuccess: vi.fn() }));
vi.mock('#components/timers/edit/EditTimerModal.tsx', () => ({
  EditTimerModal: ({ timer }: { readonly timer?: Timer }) => timer && `Editing ${timer.id}`,
}));

const timer = (id: number, others: Partial<Timer> = {}) =>
  sampleTimer({
    id,
    client_id: 'kes',
    effective_contract_id: 3,
    client_rate: 75,
    user: { default_user_rate: 50 },
    duration: 4830,
    invoice_time: 1.333,
    invoice_time_rounded: 1.33,
    task_title: `Task of ${id}`,
    report_at: '2026-03-02 10:00:00',
    ...others,
  });
const contract = (id: number, name: string) => sampleContract({ id, name, rate: 75, client_id: 'kes' });
/** A deleted project leaves its name. */
const DELETED = { project_id: null, project_name: 'Old shop' };
const ANSWER = {
  success: true,
  timers: [
    timer(1),
    timer(2, { is_billable: false, invoice_time_rounded: 2, client_rate: 80, invoice_duration: 5400, ...DELETED }),
    timer(9, { is_item: true }),
  ],
  contract_meta: { 3: contract(3, 'Support'), 5: contract(5, 'Care') },
  contract_progress: { 3: { color: 'danger', label: '8 of 8 hrs • +5% profit', pct: 100 } },
  voided_amount: 0,
  past_uninvoiced: { count: 1, total_hours: 2.5 },
};

let store: AppStore;
/** What the server answers, by path. */
let answers: Record<string, object>;
const bodies = (path: string) =>
  vi
    .mocked(Requests.prototype.post)
    .mock.calls.filter(([to]) => to === path)
    .map(([, body]) => body);

beforeEach(async () => {
  sessionStorage.clear();
  vi.spyOn(Requests.prototype, 'post').mockImplementation(async (path) =>
    Response.json(await answers[String(path)]).json(),
  );
  vi.spyOn(Requests.prototype, 'get').mockResolvedValue({ success: false });
  answers = { 'invoiceable-timers': ANSWER };
  ({ store } = renderInApp(<TimerReviewPage />, {
    state: { clients: [sampleClient({ id: 'kes', name: 'Kestrel' })] },
  }));
  await screen.findByRole('table');
});

const row = (id: number) => screen.getByRole('button', { name: new RegExp(`^Edit timer ${id}\\b`) }).closest('tr')!;
/** The texts of the table's rows from the first contract on. */
const contracts = () =>
  [...document.querySelectorAll('tbody tr')]
    .slice(1)
    .map((line) => /Care|Support|No activity|Task of \d/.exec(line.textContent)?.[0]);

test('shows the time by contract with what it costs, and opens a timer', async () => {
  expect(contracts()).toEqual(['Care', 'No activity', 'Support', 'Task of 1', 'Task of 2']);
  expect(screen.getByText(/uninvoiced timer/).textContent).toBe(
    "1 uninvoiced timer (2.5 hrs) exist before the selected start date and aren't shown here.",
  );
  expect(screen.getByText(/^3\.33 hrs •/).textContent).toBe('3.33 hrs • $259.75');
  const cells = (id: number) =>
    within(row(id))
      .getAllByRole('cell')
      .map((cell) => cell.textContent);
  expect(cells(1)).toMatchObject({ 2: '$99.75 ($75.00)$66.50 ($50.00)', 3: 'No Project', 6: '', 7: '01:20 (1.33)' });
  expect(cells(2)).toMatchObject({ 3: 'KestrelOSOld shop', 6: '$160.00', 7: '01:20 (2)1.5' });

  await userEvent.click(screen.getByText('Task of 2'));
  screen.getByText('Editing 2');
});

test('while a client looks on, it tells neither profit nor pay', () => {
  act(() => store.setItem('presentationMode', 'client'));
  expect(textOnScreen(row(1))).toContain('$99.75 ($75.00)•••');
  expect(textOnScreen(screen.getByRole('table'))).toContain('8 of 8 hrs (100%)');
});

test('a review is shown when the server has taken it, and a refusal is told', async () => {
  const press = () => userEvent.click(within(row(1)).getByRole('button', { name: /^Review/ }));
  answers.review_timer = { success: false, message: 'This timer is still running.' };
  await press();
  await waitFor(() => expect(toastError).toHaveBeenCalledWith('This timer is still running.'));
  within(row(1)).getByRole('button', { name: /^Review\b/ });

  answers.review_timer = { success: true };
  await press();
  await within(row(1)).findByRole('button', { name: /^Reviewed/ });
  await press();
  await within(row(1)).findByRole('button', { name: /^Review\b/ });
  expect(bodies('review_timer')).toEqual(
    [ME, ME, null].map((who) => ({ timer_id: 1, reviewed_by_company_user_id: who })),
  );
  expect(screen.queryByText(/^Editing/)).toBeNull();
});

test('a review waits for no other, and a double click takes none away', async () => {
  const button = (id: number) => within(row(id)).getByRole('button', { name: /^Review/ });
  answers.review_timer = new Promise(() => {});
  await userEvent.click(button(1));
  answers.review_timer = { success: true };
  await userEvent.dblClick(button(2));
  await waitFor(() => expect(button(2).textContent).toBe('Reviewed'));
  expect([1, 2].map((id) => button(id).getAttribute('aria-busy'))).toEqual(['true', 'false']);
  expect(bodies('review_timer')).toHaveLength(2);
});

test('time that its worker has changed since its review shows as it is now', async () => {
  answers.review_timer = { success: true };
  await userEvent.click(within(row(1)).getByRole('button', { name: /^Review\b/ }));
  await within(row(1)).findByRole('button', { name: /^Reviewed/ });
  const changed = timer(1, { duration: 9000 });
  answers['invoiceable-timers'] = { ...ANSWER, timers: [changed, timer(2)] };
  act(() => store.updateItem('timers', changed));
  await within(row(1)).findByRole('button', { name: /^Review\b/ });
  expect(row(1).textContent).toContain('02:30');
});

test.each([
  [2, 0, 'Moved 2 timers', ['Care', 'Task of 1', 'Task of 2', 'Support', 'No activity']],
  // Which one was skipped the server alone knows: the list stays until it says so.
  [
    1,
    1,
    'Moved 1 timer (1 skipped — invoiced or reviewed)',
    ['Care', 'No activity', 'Support', 'Task of 1', 'Task of 2'],
  ],
])('a move of %i timers with %i skipped asks for the list once more', async (updated, skipped, text, before) => {
  await userEvent.click(within(row(1)).getByRole('checkbox'));
  await userEvent.click(within(row(2)).getByRole('checkbox'));
  await userEvent.selectOptions(screen.getByLabelText('Move to contract:'), 'Kestrel — Care');

  answers['timers/reassign-contract'] = { success: false };
  await userEvent.click(screen.getByRole('button', { name: 'Move' }));
  await waitFor(() => expect(toastError).toHaveBeenCalledWith('Failed to reassign'));
  screen.getByText('2 timers selected');

  let reload: (answer: object) => void;
  answers['timers/reassign-contract'] = { success: true, updated, skipped };
  answers['invoiceable-timers'] = new Promise((resolve) => (reload = resolve));
  await userEvent.click(screen.getByRole('button', { name: 'Move' }));
  await waitFor(() => expect(toastSuccess).toHaveBeenCalledWith(text));
  expect(bodies('timers/reassign-contract').at(-1)).toEqual({ timer_ids: [1, 2], new_contract_id: 5 });
  expect(screen.queryByText('2 timers selected')).toBeNull();
  expect(contracts()).toEqual(before);

  // The answer under way does not know of it yet: it is asked for once more.
  answers.review_timer = { success: true };
  await userEvent.click(within(row(1)).getByRole('button', { name: /^Review\b/ }));
  const moved = timer(1, { effective_contract_id: 5, reviewed_by_company_user_id: 7 });
  answers['invoiceable-timers'] = { ...ANSWER, timers: [moved, timer(2)] };
  await act(async () => reload(ANSWER));
  expect(contracts()).toEqual(['Care', 'Task of 1', 'Support', 'Task of 2']);
  within(row(1)).getByRole('button', { name: /^Reviewed/ });
});

test('says how many of the selected timers another filter has left out', async () => {
  await userEvent.click(within(row(1)).getByRole('checkbox'));
  await userEvent.click(within(row(2)).getByRole('checkbox'));
  answers['invoiceable-timers'] = { ...ANSWER, timers: [timer(2)] };
  await userEvent.click(screen.getByRole('button', { name: 'Yesterday' }));
  const bar = await screen.findByRole('group', { name: 'Selected timers' });
  expect(bar.textContent).toContain('2 timers selected (1 not in this list)');
});

test('a failed answer says so, keeps what was there and can be asked for again', async () => {
  answers['invoiceable-timers'] = { success: false };
  await userEvent.click(screen.getByRole('button', { name: 'Last Month' }));
  const alert = await screen.findByRole('alert');
  expect(alert.textContent).toContain("Couldn't load the report.");
  row(1);
  answers['invoiceable-timers'] = { ...ANSWER, timers: [], contract_meta: [] };
  await userEvent.click(within(alert).getByRole('button', { name: 'Try again' }));
  await screen.findByText('No timers to review in the selected period.');
  expect(screen.queryByRole('alert')).toBeNull();
});
