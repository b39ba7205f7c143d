import { fireEvent, screen, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { PaidTask, WorkerPayout } from '#core/records/moneyReports.ts';
import { getWorkerPayouts } from '#core/services/moneyReports.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { textOnScreen } from '#testing/textOnScreen.ts';
import WorkerPayoutsPage from './page.tsx';

vi.mock('#core/services/moneyReports.ts', () => ({ getWorkerPayouts: vi.fn() }));
const server = vi.mocked(getWorkerPayouts);

const task = (id: string, payout: number | null, others: Partial<PaidTask> = {}): PaidTask => ({
  id,
  title: `Draw ${id}`,
  project_name: null,
  approved_at: null,
  payout,
  ...others,
});
const worker = (company_user_id: number, worker_name: string, ...tasks: readonly PaidTask[]): WorkerPayout => ({
  company_user_id,
  worker_name,
  task_count: tasks.length,
  total_payout: tasks.reduce((sum, { payout }) => sum + (payout ?? 0), 0),
  tasks,
});
const ANSWER = {
  success: true,
  rows: [
    worker(
      1,
      'Tomas',
      task('icons', 1200, { project_name: 'Trails ', approved_at: '2024-05-31 23:10:00' }),
      task('pins', null),
    ),
    worker(2, 'June', task('signs', 40.5)),
  ],
  projects: [{ id: 'p1', name: 'Trails' }],
  totals: { workers: 2, task_count: 3, total_payout: 1240.5 },
} as const;

beforeEach(() => {
  server.mockReset();
  server.mockResolvedValue(ANSWER);
});

const rows = () =>
  screen
    .getAllByRole('row')
    .slice(1)
    .map((row) => within(row).getAllByRole('cell').map(textOnScreen));
const asked = () => server.mock.calls.map(([filter]) => JSON.parse(JSON.stringify(filter)));

test('a click on a worker, or a key, shows the tasks that are to be paid, also after a reload', async () => {
  const { user } = renderInApp(<WorkerPayoutsPage />);
  await user.click(await screen.findByText('$1,200.00'));
  const open = [
    ['Tomas', '2 tasks', '$1,200.00'],
    ['Draw icons — Trails', '2024-05-31', '$1,200.00'],
    ['Draw pins', '', '$0.00'],
  ];
  const others = [
    ['June', '1 task', '$40.50'],
    ['Total', '3 tasks', '$1,240.50'],
  ];
  expect(rows()).toEqual([...open, ...others]);
  await user.selectOptions(screen.getByLabelText('Project'), 'Trails');
  await screen.findByText('Draw pins');
  const button = screen.getByRole('button', { name: 'Tomas', expanded: true });
  button.focus();
  await user.keyboard('{Enter}');
  expect(rows()).toEqual([open[0], ...others]);
});

test('the filters go to the server as far as they are set, and "Clear" empties them at once', async () => {
  const { user } = renderInApp(<WorkerPayoutsPage />);
  await screen.findByText('Total');
  expect(screen.queryByText('Clear')).toBeNull();
  fireEvent.change(screen.getByLabelText('From'), { target: { value: '2024-05-01' } });
  await screen.findByText('Total');
  await user.selectOptions(screen.getByLabelText('Project'), 'Trails');
  await screen.findByText('Total');
  await user.click(screen.getByText('Clear'));
  await screen.findByText('Total');
  expect(asked()).toEqual([{}, { from: '2024-05-01' }, { from: '2024-05-01', project_id: 'p1' }, {}]);
});

test('the chosen project stays chosen, whatever the server offers, and a failure says whose payouts are in view', async () => {
  const { user } = renderInApp(<WorkerPayoutsPage />, { state: { presentationMode: 'client' } });
  await screen.findByText('Total');
  expect(rows().map((cells) => cells.at(-1))).toEqual(['•••', '•••', '•••']);
  server.mockResolvedValue({ success: true, rows: [], projects: [], totals: undefined });
  await user.selectOptions(screen.getByLabelText('Project'), 'Trails');
  await screen.findByText('No approved worker payouts in this range.');
  expect(screen.getByLabelText('Project')).toMatchObject({ value: 'p1' });
  server.mockResolvedValue({ success: false, message: 'Server Error' });
  fireEvent.change(screen.getByLabelText('To'), { target: { value: '2024-05-01' } });
  const notice = await screen.findByRole('alert');
  expect(notice.textContent).toContain('Server Error. You still see all days for Trails.');
});
