import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { beforeEach, expect, test, vi } from 'vitest';
import { Requests } from '#core/api/Requests.ts';
import { saveFile } from '#core/api/saveFile.ts';
import type { Timer } from '#core/records/timer.ts';
import { getInvoiceableTimers } from '#core/services/timerLists.ts';
import type { AppState } from '#core/store/state.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleClient } from '#testing/samples/client.ts';
import { ME, sampleCompanyUser } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { textOnScreen } from '#testing/textOnScreen.ts';
import DailyReportPage from './page.tsx';

vi.mock('#core/services/timerLists.ts', () => ({ getInvoiceableTimers: vi.fn() }));
vi.mock('#core/api/saveFile.ts', () => ({ saveFile: vi.fn() }));
const server = vi.mocked(getInvoiceableTimers);
const asked = () => server.mock.lastCall![0];

const timer = (id: number, others: Partial<Timer>): Timer =>
  sampleTimer({
    id,
    duration: 36,
    user_rate: 37.5,
    project_id: 'p1',
    client_id: 'c1',
    company_user_id: ME,
    report_at: '2024-05-15 15:04:00',
    task_title: 'Map',
    ...others,
  });
const TIMERS = [
  timer(1, { duration: 4830, user_rate: 50, invoice_duration: 5400, reviewed_at: '2024-05-16 08:00:00' }),
  timer(2, { user_rate: 0, project_id: null, notes: '<p>Call <b>Hugo</b></p>' }),
  timer(3, { notes: 'a < b\nthe </div> & more' }),
];
const answerWith = (timers: readonly Timer[]) =>
  server.mockResolvedValue({ success: true, timers: [...timers], voided_amount: 0 });

beforeEach(() => {
  sessionStorage.clear();
  vi.setSystemTime('2024-05-15T12:00:00');
  vi.spyOn(Requests.prototype, 'get').mockResolvedValue({ success: false, message: 'Offline' });
  server.mockReset();
  answerWith(TIMERS);
  return () => vi.useRealTimers();
});

async function open(state: Partial<AppState> = {}) {
  const { store } = renderInApp(<DailyReportPage />, {
    path: '/daily-report',
    state: {
      clients: [sampleClient({ name: 'Kestrel' })],
      projects: [sampleProject({ name: 'Trails', client_id: 'c1' })],
      company_users: [sampleCompanyUser({ id: ME, name: 'Mara' })],
      ...state,
    },
  });
  await waitFor(() => expect(screen.getByRole('table').getAttribute('aria-busy')).toBe('false'));
  return store;
}
const row = (id: number) => screen.getByRole('button', { name: new RegExp(`^Edit timer ${id}\\b`) }).closest('tr')!;
const cells = (id: number) => within(row(id)).getAllByRole('cell');

test("asks for the person's own day, for what is chosen, and for nothing while a day is missing", async () => {
  const user = userEvent.setup();
  await open();
  const mine = { user: [ME], personal_tz: 1 };
  expect(server.mock.calls.map(([filter]) => filter)).toEqual([{ ...mine, start: '2024-05-15', end: '2024-05-15' }]);

  await user.click(screen.getByRole('option', { name: 'Kestrel' }));
  await user.click(screen.getByRole('option', { name: /Trails/ }));
  await user.click(screen.getByLabelText('Show Paid'));
  await user.click(screen.getByLabelText('Anytime'));
  const chosen = { ...mine, client: ['c1'], project: ['p1'], show_paid: true };
  expect(asked()).toEqual({ ...chosen, use_start_date: false, use_end_date: false, anytime: true });
  expect(screen.getByLabelText('Start Date')).toMatchObject({ value: '', disabled: true });
  expect(Object.keys(JSON.parse(sessionStorage.getItem('report_filters_daily-report')!))).toHaveLength(12);

  await user.click(screen.getByLabelText('Use Start Date'));
  expect(asked()).toEqual({ ...chosen, start: '2024-05-15', use_end_date: false });
  const [calls, address] = [server.mock.calls.length, location.search];
  fireEvent.change(screen.getByLabelText('Start Date'), { target: { value: '' } });
  expect([server.mock.calls.length, location.search]).toEqual([calls, address]);
});

test('shows what each timer earned, and what all did', async () => {
  await open();
  const heads = screen.getAllByRole('columnheader').map((head) => head.textContent);
  expect(heads.slice(1, 7)).toEqual([
    '3 Entries',
    'Earned: $67.38', // 67.375, rounded once
    'Project',
    'Date & Time',
    'User',
    'Time01:21(1.35)',
  ]);
  expect(cells(1).map((cell) => cell.textContent)).toEqual([
    '',
    '1✓ reviewed',
    '$67.00$50.00',
    'KestrelTrails',
    expect.stringMatching(/^2024-05-15 \d+:04 [AP]M$/),
    'M',
    '01:20 (1.33)01:30',
    'Map',
    '',
  ]);
  expect(cells(2)[3]!.textContent).toBe('No Project');
  expect([2, 3].map((id) => cells(id)[8]!.textContent)).toEqual(['Call Hugo', 'a < b\nthe </div> & more']);
  expect(cells(2)[2]!.querySelector('.text-danger-ink')!.textContent).toBe('$0.00');
});

test('exports the selected timers that are still listed', async () => {
  const user = userEvent.setup();
  await open();
  const go = screen.getByRole('button', { name: 'Go' });
  await user.selectOptions(screen.getByLabelText('Bulk action'), 'csv');
  await user.click(go);
  expect(saveFile).not.toHaveBeenCalled();

  await user.click(screen.getByLabelText('Select all'));
  answerWith(TIMERS.slice(0, 2));
  await user.click(screen.getByLabelText('Show Paid'));
  await waitFor(() => expect(screen.queryByText('3 Entries')).toBeNull());
  await user.click(go);
  await waitFor(() => expect(saveFile).toHaveBeenCalled());
  const lines = (await vi.mocked(saveFile).mock.lastCall![0].text()).split('\r\n');
  expect(lines).toEqual([
    expect.stringContaining('"ID","Earned","User Rate","Client","Project","Report_at","User","Time","Task"'),
    expect.stringMatching(/^1,"\$67\.00","\$50\.00","Kestrel","Trails","2024-05-15 \d+:04 [AP]M","Mara",1\.34,"Map"$/),
    expect.stringMatching(/^2,"\$0\.00","\$0\.00","","","2024-05-15 \d+:04 [AP]M","Mara",0\.01,"Map"$/),
    '',
  ]);
});

test('what the person earns is covered while a client looks on', async () => {
  await open({ presentationMode: 'client' });
  expect(textOnScreen(screen.getByRole('columnheader', { name: /Earned/ }))).toBe('Earned: •••');
  expect(textOnScreen(cells(1)[2]!)).toBe('••••••');
});

test('an answer that fails is told, and asked for again on request', async () => {
  const user = userEvent.setup();
  server.mockResolvedValue({ success: false });
  await open();
  expect(screen.queryByText('No data available')).toBeNull();
  expect(screen.getByRole('columnheader', { name: /Earned/ }).textContent).toBe('Earned: —');
  answerWith(TIMERS);
  await user.click(within(screen.getByRole('alert')).getByRole('button', { name: 'Try again' }));
  await screen.findByText('3 Entries');
  expect(screen.queryByRole('alert')).toBeNull();
  expect(server.mock.calls[1]![0]).toEqual(server.mock.calls[0]![0]);
});

test('time that changes in the drawer beside it is in the report at once, whose rows stay in view meanwhile', async () => {
  const store = await open();
  const load = (timers: readonly Timer[]) =>
    store.batch(() => {
      store.setItem('timers', timers);
      store.setItem('isTimersInitialLoading', false);
    });
  act(() => load([timer(8, { company_user_id: 9 })]));
  answerWith([timer(3, { notes: 'Call' })]);
  act(() => store.setItem('timers', [timer(3, { notes: 'Call' }), timer(8, { company_user_id: 9, notes: 'Other' })]));
  expect(row(3).textContent).not.toContain('Call');
  await waitFor(() => expect(row(3).textContent).toContain('Call'));
  expect(server).toHaveBeenCalledTimes(2);
});
