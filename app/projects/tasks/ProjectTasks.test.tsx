/*
 * Runs the project's task page with mocked services and a small owner component that holds the
 * project and the filters. The fake server answers from `stored` and `projects`, which tests
 * change between steps to tell fresh answers from old ones. Several tests hold back one answer and
 * release it after the user has moved on, to show that it is dropped. The calls are counted too,
 * since a needless request would pass unseen on the screen.
 */
import { act, screen, waitFor, within } from '@testing-library/react';
import { useLayoutEffect, useState } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { loadProjectTasks, loadTasksByStatus } from '#core/services/projects.ts';
import { createTask } from '#core/services/tasks.ts';
import { NO_FILTERS, type TaskFilters } from '#core/tasks/taskFilters.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleProject } from '#testing/samples/project.ts';
import { sampleProjectTasks } from '#testing/samples/projectTasks.ts';
import { sampleStatus, sampleTask } from '#testing/samples/task.ts';
import { stubListEnd } from '#testing/stubListEnd.ts';
import { ProjectTasks } from './ProjectTasks.tsx';

vi.mock('#core/services/projects.ts', () => ({ loadProjectTasks: vi.fn(), loadTasksByStatus: vi.fn() }));
vi.mock('#core/services/tasks.ts', () => ({ createTask: vi.fn() }));
// A plain function rather than a mock, so the reset before each test leaves its answer in place.
vi.mock('#core/services/taskBlockers.ts', () => ({ getActiveBlockers: async () => ({ success: true, blockers: [] }) }));

const load = vi.mocked(loadProjectTasks);
/**
 * Made anew before each test, because one of them replaces its entries.
 */
let projects: Project[];
const task = (id: string, fields: Partial<Task> = {}) =>
  sampleTask({ id, title: `Task ${id}`, project_id: 'p1', priority: 'regular', ...fields });

/** What the server has of each project. */
let stored: Record<string, readonly Task[]>;
/**
 * Acts as scrolling to the end of the list, which asks for the next page.
 */
let reachEnd: () => Promise<void>;

beforeEach(() => {
  vi.resetAllMocks();
  reachEnd = stubListEnd();
  projects = ['p1', 'p2'].map((id) => sampleProject({ id, name: `Project ${id}`, status: 'open' }));
  stored = { p1: [task('a'), task('b'), task('c')], p2: [task('x', { project_id: 'p2' })] };
  // Looks up `stored` and `projects` at the time of the call, so whatever a test puts there counts
  // from the next request on.
  load.mockImplementation(async (id) => ({
    success: true,
    ...sampleProjectTasks(stored[id]),
    project: projects.find((project) => project.id === id)!,
  }));
});

let choose: (id: string) => void;

function Page() {
  const [{ projectId, timesAgain }, setChosen] = useState({ projectId: 'p1', timesAgain: 0 });
  const [filters, setFilters] = useState<TaskFilters>(NO_FILTERS);
  useLayoutEffect(() => {
    // Choosing the project already shown raises `timesAgain`: "p1" on "p1" goes from 0 to 1.
    // Another id leaves the number as it is and changes the project.
    choose = (id) => setChosen((now) => ({ projectId: id, timesAgain: now.timesAgain + Number(now.projectId === id) }));
  }, []);
  return (
    <ProjectTasks
      projectId={projectId}
      timesAgain={timesAgain}
      filters={filters}
      onFilter={(changes) => setFilters((now) => ({ ...now, ...changes }))}
      contracts={[]}
      onAddTask={() => {}}
    />
  );
}

async function open() {
  const app = renderInApp(<Page />, { state: { projects } });
  // Lets the first answer arrive and be drawn before the test goes on.
  await act(async () => {});
  return app;
}

const shown = () => [...document.querySelectorAll('[data-task-title]')].map((title) => title.textContent).join();
const button = (name: string | RegExp) => screen.getByRole('button', { name });

test('a project comes with one request; a late answer of the former one is dropped, what was written there stays', async () => {
  // Never answers, so the new task is still on its way when the project changes.
  vi.mocked(createTask).mockReturnValue(new Promise(() => {}));
  const { user, store } = await open();
  expect([shown(), load.mock.calls.length]).toEqual(['Task a,Task b,Task c', 1]);
  await user.type(screen.getByRole('combobox', { name: 'New task' }), 'Order pins{Enter}');

  let answerLate = () => {};
  // Calls the implementation itself and not the mock, so this isn't counted as a request.
  const late = load.getMockImplementation()!('p1');
  load.mockReturnValueOnce(new Promise((resolve) => (answerLate = () => resolve(late))));
  act(() => window.dispatchEvent(new Event('online'))); // asks for what may have passed by
  await act(async () => choose('p2'));
  await act(async () => answerLate());
  // Three requests: p1 on opening, p1 again on coming online, and p2. The held answer for p1 has
  // arrived by now and must not replace Task x.
  expect([shown(), store.now().selectedProject?.id, load.mock.calls.length]).toEqual(['Task x', 'p2', 3]);
  await act(async () => choose('p1'));
  expect(shown()).toBe('Order pins,Task a,Task b,Task c');
});

test('a letter in the search draws no row, and one request follows the last; a changed task draws its own row', async () => {
  const drawn: string[] = [];
  // A task that notes its id whenever `job_board_meta` is read, which drawing its row does. Being
  // enumerable, the field is also read when the task is copied by spreading.
  const noticing = (id: string, title = id) =>
    Object.defineProperty(task(id, { title }), 'job_board_meta', {
      enumerable: true,
      get: () => (drawn.push(id), null),
    });
  stored['p1'] = ['a', 'b', 'c'].map((id) => noticing(id));
  const { user, store } = await open();
  expect(new Set(drawn).size).toBe(3);
  const drawnBy = async (step: () => unknown) => {
    // Emptied in place, as the getters write to this very array.
    drawn.length = 0;
    await act(async () => void (await step()));
    return [...new Set(drawn)];
  };
  // `with(1, …)` replaces b and keeps the objects of a and c, which is what lets their rows be
  // skipped.
  expect(await drawnBy(() => store.setItemFn('tasks', (tasks) => tasks.with(1, noticing('b', 'New'))))).toEqual(['b']);
  expect(await drawnBy(() => user.type(screen.getByRole('textbox', { name: 'Search' }), 'map'))).toEqual([]);
  // Three letters have been typed and still only the opening request was made: the search waits
  // for a pause.
  expect(load).toHaveBeenCalledTimes(1);

  let answerLate = () => {};
  const late = { ...(await load.getMockImplementation()!('p1')), tasks: [task('late')] };
  load.mockReturnValueOnce(
    new Promise((resolve) => (answerLate = () => resolve(late as Awaited<ReturnType<typeof load>>))),
  );
  await waitFor(() => expect(load).toHaveBeenCalledTimes(2));
  // Makes the search "maps" while the answer for "map" is still held back.
  await user.type(screen.getByRole('textbox', { name: 'Search' }), 's');
  await act(async () => answerLate());
  expect(shown()).toBe('a,New,c');
  await waitFor(() => expect(load).toHaveBeenCalledTimes(3));
  // One request on opening and one after each pause. "m" and "ma" were never sent.
  expect(load.mock.calls.map(([, search]) => search)).toEqual(['', 'map', 'maps']);
});

test('a list that fails says so in place of its tasks, and so does its next page', async () => {
  const answer = load.getMockImplementation()!;
  load.mockResolvedValueOnce({ success: false });
  const { user } = await open();
  expect(screen.queryByText('No data available')).toBeNull();
  // The same answers as before, but with a second page, so that reaching the end has something to
  // ask for.
  load.mockImplementation(
    async (...sent) => ({ ...(await answer(...sent)), last_page: 2 }) as Awaited<ReturnType<typeof answer>>,
  );
  await user.click(button('Try again'));
  expect(shown()).toBe('Task a,Task b,Task c');
  // This failure hits the next page, so the tasks of the first one must stay.
  load.mockResolvedValueOnce({ success: false });
  await reachEnd();
  expect(shown()).toBe('Task a,Task b,Task c');
  // Trying again fetches the failed page, not the whole list: d is added after a, b and c.
  stored['p1'] = [task('d')];
  await user.click(button('Try again'));
  expect(shown()).toBe('Task a,Task b,Task c,Task d');
});

test('the finished tasks of one kind stand alone, whatever else is loaded or comes', async () => {
  // Given with the older one first, while the page shows the one changed last on top.
  const done = [
    task('old', { status: 'completed', updated_at: '2026-01-06 09:00:00' }),
    task('new', { status: 'completed', updated_at: '2026-02-06 09:00:00' }),
  ];
  vi.mocked(loadTasksByStatus).mockResolvedValue({ success: true, tasks: done, task_users: [] });
  const { user, store } = await open();
  await user.click(button('Filters'));
  await user.click(button('Done'));
  expect(shown()).toBe('Task new,Task old');
  act(() => window.dispatchEvent(new Event('online')));
  // Task e enters the shared list of tasks while the finished ones are in view, and must not
  // appear among them.
  await act(async () => store.setItemFn('tasks', (tasks) => [task('e'), ...tasks]));
  expect(shown()).toBe('Task new,Task old');
  // Coming online asked for the finished tasks a second time and left the open ones at their
  // single request.
  expect([load.mock.calls.length, vi.mocked(loadTasksByStatus).mock.calls.length]).toEqual([1, 2]);
  await user.click(button('Done'));
  expect(shown()).toBe('Task a,Task b,Task c');
});

test("a company's own finished statuses are chosen by their titles; where one isn't offered, the completed tasks stand", async () => {
  vi.mocked(loadTasksByStatus).mockResolvedValue({ success: true, tasks: [], task_users: [] });
  // Two projects with different finished statuses of their own: "published" belongs to p1 alone
  // and "live" to p2 alone.
  projects[0] = { ...projects[0]!, status_list: 'open,closed,published' };
  projects[1] = { ...projects[1]!, status_list: 'open,live' };
  const { user, store } = await open();
  const row = (value: string, title: string) => sampleStatus({ value, title, bucket: 'done' });
  const statusLists = [sampleStatus({ value: 'open' }), row('published', 'Online'), row('live', 'Live')];
  act(() => store.setItem('statusLists', statusLists));
  // Puts the pressed choice in brackets, so that one comparison covers the titles, their order and
  // the chosen one.
  const offered = () =>
    within(screen.getByRole('heading', { name: 'Done' }).parentElement!)
      .getAllByRole('button')
      .map((one) => (one.getAttribute('aria-pressed') === 'true' ? `[${one.textContent}]` : one.textContent));
  // The order counts: "Done" is found once the filters are open, and "Online" once the finished
  // tasks are shown.
  for (const name of ['Filters', 'Done', 'Online']) await user.click(button(name));
  expect(offered()).toEqual(['Completed', 'Closed', '[Online]', 'Deleted']);
  await act(async () => choose('p2'));
  await user.click(button('Done'));
  // "Online" was chosen in p1 but isn't offered in p2, so the choice falls back to "Completed",
  // and p2 is never asked for "published".
  expect(offered()).toEqual(['[Completed]', 'Closed', 'Live', 'Deleted']);
  expect(vi.mocked(loadTasksByStatus).mock.calls.map(([id, status]) => `${id} ${status}`)).toEqual([
    'p1 completed',
    'p1 published',
    'p2 completed',
  ]);
});

test('of the finished tasks those in view can be selected; whoever chooses a project begins with its open ones', async () => {
  const done = [task('map', { status: 'completed' }), task('pin', { status: 'completed' })];
  vi.mocked(loadTasksByStatus).mockResolvedValue({ success: true, tasks: done, task_users: [] });
  const { user } = await open();
  for (const name of ['Filters', 'Done', 'Bulk Edit']) await user.click(button(name));
  await user.click(screen.getByRole('checkbox', { name: 'Select All' }));
  expect(screen.getByRole('checkbox', { name: 'Deselect All' })).toBeTruthy();
  await user.type(screen.getByRole('textbox', { name: 'Search tasks' }), 'nothing{Enter}');
  // With no task in view there is nothing to select, so the box must not turn into "Deselect All",
  // even though two tasks are loaded.
  await user.click(screen.getByRole('checkbox', { name: 'Select All' }));
  expect([shown(), screen.queryByRole('checkbox', { name: 'Deselect All' })]).toEqual(['', null]);

  await user.click(screen.getAllByRole('button', { name: 'Clear search' })[0]!);
  // Choosing the same project again is enough to leave the finished tasks.
  await act(async () => choose('p1'));
  expect(shown()).toBe('Task a,Task b,Task c');
  await user.click(button('Done'));
  // The other way to leave them: go to another project while they are shown, then come back.
  await act(async () => choose('p2'));
  await act(async () => choose('p1'));
  expect(shown()).toBe('Task a,Task b,Task c');
});

test('"Select All" takes the sub-tasks as well, and nothing of another project; a finished task offers to sort anew', async () => {
  // a1 lies under a, so the first level has two tasks while "Select All" has to count three.
  stored['p1'] = [task('a'), task('a1', { parent_task_id: 'a' }), task('b')];
  const { user, store } = await open();
  await user.click(button('Bulk Edit'));
  // A task of p2 in the same store. If it were selected too, the count below would be 4.
  await act(async () => store.setItemFn('tasks', (tasks) => [...tasks, task('x', { project_id: 'p2' })]));
  await user.click(screen.getByRole('checkbox', { name: 'Select All' }));
  expect(screen.getByRole<HTMLInputElement>('checkbox', { name: 'Deselect All' }).checked).toBe(true);
  screen.getByText(/^3 of \d+ selected$/);
  expect(screen.queryByRole('button', { name: 'Re-sort tasks' })).toBeNull();
  stored['p1'] = [task('b')];
  // Finishing a in the store leaves the list as it stands and brings up the offer, which wasn't
  // there a moment ago.
  await act(async () => store.setItemFn('tasks', (tasks) => tasks.with(0, task('a', { status: 'completed' }))));
  await user.click(button('Re-sort tasks'));
  // Sorting anew asks the server, which by now has b alone.
  expect(shown()).toBe('Task b');
});
