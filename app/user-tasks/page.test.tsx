import { act, screen, waitFor, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { searchTasks } from '#core/services/taskLists.ts';
import { setTaskNextWorkDay } from '#core/services/taskPlanning.ts';
import { address, renderInApp } from '#testing/renderInApp.tsx';
import { sampleCompanyUser, sampleUserData } from '#testing/samples/person.ts';
import { sampleStatus, sampleTask, sampleTaskUser } from '#testing/samples/task.ts';
import StandupPage from './page.tsx';

vi.mock('#core/services/taskLists.ts', () => ({ searchTasks: vi.fn() }));
vi.mock('#core/services/taskPlanning.ts');
vi.mock('#core/services/taskBlockers.ts', () => ({ getActiveBlockers: async () => ({ success: true, blockers: [] }) }));
vi.mock('#core/services/weekReview.ts', () => ({
  getWeeklySummary: async () => ({ success: false }),
  getNeedsNoticing: async () => ({ success: true, slipping: [], over_budget: [], slip_threshold: 0 }),
}));
const search = vi.mocked(searchTasks);

const LONG_AGO = '2020-01-01 10:00:00';
const task = (id: string) =>
  sampleTask({
    id,
    title: `Task ${id}`,
    priority: 'urgent',
    status: 'open',
    created_at: LONG_AGO,
    updated_at: LONG_AGO,
  });
const member = (id: number, name: string, total: number) =>
  sampleCompanyUser({
    id,
    name,
    status: 'active',
    user_role: 'user',
    created_at: LONG_AGO,
    last_task_assigned_at: null,
    task_stats: { total, urgent: 0, today: 0 },
  });

beforeEach(() => {
  localStorage.clear();
  search.mockReset().mockResolvedValue({
    success: true,
    tasks: [task('mine'), task('theirs')],
    task_users: [sampleTaskUser({ id: 5, task_id: 'mine', company_user_id: 1 })],
    last_page: 1,
    total_count: 2,
    in_progress_count: 0,
    not_started_count: 40,
    hold_count: 0,
    job_board_listed_task_ids: [],
    slip_counts: {},
  });
});

async function open() {
  const app = renderInApp(<StandupPage />, {
    path: '/user-tasks',
    state: {
      userData: sampleUserData({ companyUser: { id: 1, name: 'Mara' } }),
      company_users: [member(1, 'Mara', 3), member(2, 'Theo', 2), member(3, 'Ola', 0)],
      statusLists: [sampleStatus({ value: 'open', title: 'TODO', bucket: 'planning' })],
      tasks: [task('of another page')],
    },
  });
  await act(async () => {});
  return app;
}
const tab = (name: string) => screen.getByRole('tab', { name });
const askedFor = () => search.mock.lastCall?.[6];

test('an owner goes through the people of the team', async () => {
  const { user } = await open();
  const people = within(screen.getByRole('group', { name: 'People' }));
  const chosen = () => people.getAllByRole('button', { pressed: true }).map(({ textContent }) => textContent);
  expect([chosen(), askedFor()]).toEqual([['M3'], []]);
  screen.getByText('(40)'); // over all pages

  await user.click(people.getByRole('button', { name: /Theo/ }));
  await waitFor(() => expect(askedFor()).toEqual([2]));
  expect(address()).toContain('user_ids=2');
  await user.click(people.getByRole('button', { name: /Theo/ }));
  await waitFor(() => expect(askedFor()).toEqual([1]));
  await user.click(screen.getByRole('button', { name: 'Clear' }));
  await waitFor(() => expect(askedFor()).toEqual([]));

  expect(people.queryByRole('button', { name: /Ola/ })).toBeNull();
  await user.click(people.getByRole('button', { name: '+1 quiet' }));
  people.getByRole('button', { name: /Ola/ });
});

test("the pipeline shows the team's tasks alone, and puts off those of the person", async () => {
  localStorage.setItem('standupHubTab', 'pipeline');
  const { user } = await open();
  screen.getByText(/^No tasks loaded yet/);
  await user.click(tab('Team'));
  await screen.findByText('Task mine');
  await user.click(tab('Pipeline'));

  const snooze = (id: string) => user.click(screen.getByRole('button', { name: `Snooze task: Task ${id}` }));
  await snooze('theirs');
  await screen.findByText('You are not assigned to this task');
  let refuse = () => {};
  vi.mocked(setTaskNextWorkDay).mockReturnValue(new Promise((resolve) => (refuse = () => resolve({ success: false }))));
  await snooze('mine');
  expect(screen.queryByText('Task mine')).toBeNull();
  await act(async () => refuse());
  await screen.findByText('Failed to snooze task');
  screen.getByText('Task mine');
});

test('nothing drifts', async () => {
  const { user } = await open();
  await user.click(tab('Needs noticing'));
  await screen.findByText(/^Nothing is drifting. No task has been pushed 3 times/);
});
