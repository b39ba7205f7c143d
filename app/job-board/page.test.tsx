/*
 * Runs the whole job board page against a mocked server and checks what it asks for and what it
 * shows. Before each test the stored scope is cleared and the server gets its usual answers back;
 * a test then changes the address, the store or an answer and looks at the result. `asked` picks
 * the arguments that matter from the last search, by their position.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { raisePageEvent } from '#core/navigation/pageEvents.ts';
import type { AppState } from '#core/store/state.ts';
import { address, renderInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { sampleTask } from '#testing/samples/task.ts';
import JobBoardPage from './page.tsx';

/**
 * Vitest moves `vi.mock` above the imports, so the functions used in those mocks have to be made
 * by `vi.hoisted` to exist by then.
 */
const server = vi.hoisted(() => ({ searchTasks: vi.fn(), getClaimLoad: vi.fn() }));
vi.mock('#core/services/taskLists.ts', () => ({ searchTasks: server.searchTasks }));
// Only the claims are replaced; the rest of the module stays real.
vi.mock('#core/services/jobBoard.ts', async (original) => ({
  ...(await original<object>()),
  getClaimLoad: server.getClaimLoad,
}));
vi.mock('#core/services/taskBlockers.ts', () => ({ getActiveBlockers: async () => ({ success: false }) }));

const offer = sampleTask({ id: 'a1', title: 'Fix the map', project_id: 'p1', status: 'available' });
/**
 * The second differs by its project, the third by a status that is not on offer, so each can be
 * left out for its own reason.
 */
const tasks = [
  offer,
  { ...offer, id: 'a2', title: 'Call Theo', project_id: 'p2' },
  { ...offer, id: 'a3', status: 'open' },
];
const me = sampleUserData();
/**
 * The same person as an ordinary user, for whom the page waits for the company's settings before
 * it searches.
 */
const member = { ...me, role: 'user', companyUser: { ...me.companyUser, user_role: 'user' } } as const;

beforeEach(() => {
  localStorage.clear();
  server.searchTasks
    .mockReset()
    .mockResolvedValue({ success: true, tasks, task_users: [], last_page: 1, total_count: 2 });
  // The count is text here and a number in a later test, as the page has to take both.
  server.getClaimLoad.mockReset().mockResolvedValue({ success: true, counts: { [me.companyUser.id]: '2' } });
});

/**
 * What a test passes as `state` comes last and replaces the defaults.
 */
const renderBoard = (state?: Partial<AppState>, path = '/job-board') =>
  renderInApp(<JobBoardPage />, { path, state: { projects: [sampleProject()], ...state } });
/** The last request: list, sort, direction, projects, scope. */
const asked = () => [1, 2, 3, 10, 14].map((at) => server.searchTasks.mock.lastCall?.[at]);

// The server sends three tasks and a total of 2, but the page counts the one it lists. The second
// task falls out by its project, and the third by its status although its project is chosen.
test('the address says which offers are listed; what is not on offer is left out', async () => {
  const { store } = renderBoard({}, '/job-board?sort=sort-project&project_ids=p1&project_ids=p3');
  await screen.findByText('Fix the map');
  expect(asked()).toEqual(['job_board', 'project', 'asc', ['p1', 'p3'], 'all']);
  expect(screen.queryByText('Call Theo')).toBeNull();
  expect(screen.getByRole('button', { name: /2 selected/ })).toBeTruthy();
  expect(address()).toBe('/job-board?sort=sort-project&project_ids=p1&project_ids=p3');
  screen.getByText('(1 available)');
  // Changes the task in the store alone: the list and its count follow without another answer from
  // the server.
  act(() => store.setItemFn('tasks', (all) => all.map((task) => ({ ...task, status: 'in-progress' }))));
  expect([screen.queryByText('Fix the map'), screen.getByText('(0 available)')]).toEqual([null, expect.anything()]);
});

test('members choose between their projects and all, unless the company shows them only their own', async () => {
  // The stored "all" must lose against the company's setting, which arrives later.
  localStorage.setItem('jobBoardScope', 'all');
  const { store } = renderBoard({ userData: member });
  await screen.findByText(/You have/);
  // The claims are on screen by now, so the page has been drawn and is holding back the search.
  expect(server.searchTasks).not.toHaveBeenCalled(); // nobody knows yet
  act(() => store.setItem('companySettings', { job_board_pool_membership_only: true }));
  await screen.findByText('Fix the map');
  expect(asked().at(-1)).toBe('mine');
  expect(screen.queryByRole('group', { name: 'Whose projects' })).toBeNull();

  // Without the restriction the switch is there, and what is clicked is stored.
  act(() => store.setItem('companySettings', {}));
  screen.getByRole('button', { name: 'Mine' }).click();
  await waitFor(() => expect(localStorage.getItem('jobBoardScope')).toBe('mine'));
});

test('without the settings of the company, members soon get the offers of their own projects', async () => {
  // The clock still runs on by itself, as otherwise the waiting in `findByText` could stall on the
  // fake timers.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  renderBoard({ userData: member });
  // Jumps two seconds ahead, past the time the page waits for settings that do not come.
  act(() => void vi.advanceTimersByTime(2000));
  await screen.findByText('Fix the map');
  expect(asked().at(-1)).toBe('mine');
  vi.useRealTimers();
});

test('the claims follow what the person takes and gives back', async () => {
  renderBoard();
  expect((await screen.findByText(/You have/)).textContent).toBe('You have 2 open claims');
  // The new answer has to be in place before the event, which is what makes the page ask again.
  // One claim also checks the singular.
  server.getClaimLoad.mockResolvedValue({ success: true, counts: { [me.companyUser.id]: 1 } });
  act(() => raisePageEvent('refresh-nav-counts'));
  await waitFor(() => expect(screen.getByText(/You have/).textContent).toBe('You have 1 open claim'));
  // A person missing from the counts has no claims, and the whole line goes away.
  server.getClaimLoad.mockResolvedValue({ success: true, counts: {} });
  act(() => raisePageEvent('refresh-nav-counts'));
  await waitFor(() => expect(screen.queryByText(/You have/)).toBeNull());
});
