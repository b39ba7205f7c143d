/*
 * Renders the whole page with its services mocked and checks what it asks of the server, what it
 * writes to the address and which rows it shows. `stored` is what the mocked search answers with,
 * `open` renders the page at an address and waits for the first answer, and `shown`, `asked` and
 * `address` turn the outcome into short strings to compare. Planner and feed are stubs, so rows
 * appear in the list of all tasks alone.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Task } from '#core/records/task.ts';
import { searchTasks, type TaskPage } from '#core/services/taskLists.ts';
import { address, renderInApp } from '#testing/renderInApp.tsx';
import { sampleProject } from '#testing/samples/project.ts';
import { sampleStatus, sampleTask } from '#testing/samples/task.ts';
import MyTasksPage from './page.tsx';

vi.mock('./planner/PlannerView.tsx', () => ({ PlannerView: () => <p>Planner</p> }));
vi.mock('./feed/FeedView.tsx', () => ({ FeedView: () => <p>Feed</p> }));
vi.mock('#core/services/taskLists.ts', () => ({ searchTasks: vi.fn() }));
vi.mock('#core/services/taskBlockers.ts', () => ({ getActiveBlockers: async () => ({ success: true, blockers: [] }) }));

const search = vi.mocked(searchTasks);
const task = (id: string, fields: Partial<Task> = {}) =>
  sampleTask({ id, title: `Task ${id}`, project_id: 'p1', priority: 'regular', ...fields });
/**
 * A status the app knows just from this list; its bucket makes a task with it count as done.
 */
const statusLists = [sampleStatus({ value: 'live', bucket: 'done' })];
const projects = ['p1', 'p2', 'p3'].map((id) => sampleProject({ id, name: id, acronym: id, status: 'open' }));

let stored: readonly Task[];
/**
 * Reads `stored` when it is called, so a test can change the server's tasks between two requests.
 */
const answer = (fields: Partial<TaskPage> = {}) => ({
  success: true as const,
  tasks: stored,
  task_users: [],
  last_page: 1,
  total_count: stored.length,
  in_progress_count: 0,
  not_started_count: 0,
  hold_count: 0,
  job_board_listed_task_ids: [],
  slip_counts: {},
  ...fields,
});

// One test turns on fake timers, and would leave them to the next if it failed halfway.
afterEach(() => void vi.useRealTimers());
beforeEach(() => {
  stored = [task('a'), task('b', { project_id: 'p2' })];
  // The reset also drops one-time answers that a former test did not use up.
  search.mockReset().mockImplementation(async () => answer());
});

async function open(query: string) {
  const app = renderInApp(<MyTasksPage />, { path: `/my-tasks${query}`, state: { projects, statusLists } });
  // Lets the pending promises settle, so that the first answer is drawn before the test goes on.
  await act(async () => {});
  return app;
}

/**
 * The titles in the order of the page, as 'Task a,Task b'; an empty string means no rows.
 */
const shown = () => [...document.querySelectorAll('[data-task-title]')].map((title) => title.textContent).join();
/** One of them is for phones. */
const resort = () => screen.queryAllByRole('button', { name: 'Re-sort tasks' });
const button = (name: string | RegExp) => screen.getByRole('button', { name });
/** What the requests asked for: words, order, page, status, projects, tasks a page. */
const asked = () =>
  search.mock.calls.map(([words, tab, sort, direction, , page, , status, , , ids, , , size]) =>
    [words, tab, sort, direction, page, status, ids?.join('+'), size].join('|'),
  );

const NARROWED = 'sort=sort-due-date&search=map&status=hold&project_ids=p1';
// Each row has the address opened, the address it becomes and the one request sent. Planner and
// today ask for 5000 tasks and leave search, status and projects out of the request, even when the
// address has them; the list of all tasks sends them and no size. The unknown sort 'x' stays in
// the address but goes out as an empty sort.
test.each([
  ['', '?view=board&sort=sort-activity&client_status=active', '|my_tasks|activity|desc|1|||5000'],
  [`?view=planner&${NARROWED}`, `?view=planner&${NARROWED}&client_status=active`, '|my_tasks|due_date|asc|1|||5000'],
  [`?view=all&${NARROWED}`, `?view=all&${NARROWED}&client_status=active`, 'map|my_tasks|due_date|asc|1|hold|p1|'],
  [
    '?view=today&task_id=t',
    '?view=today&task_id=t&sort=sort-activity&client_status=active',
    '|my_tasks|worklist|desc|1|||5000',
  ],
  [
    '?view=all&sort=x&project_ids=p1&project_ids=p2&ip_collapsed=1',
    '?view=all&sort=x&project_ids=p1&project_ids=p2&ip_collapsed=1&client_status=active',
    '|my_tasks||asc|1||p1+p2|',
  ],
])('the address %s shows what it says, without a step in the history', async (query, expected, request) => {
  // The defaults are written into the address in place. Were they pushed, the length would grow
  // and the back button would lead to the same page again.
  const steps = history.length;
  await open(query);
  expect([address(), history.length, asked()]).toEqual([`/my-tasks${expected}`, steps, [request]]);
});

test('quick changes of the filters send one request, and a late answer to former ones is not shown', async () => {
  const { user } = await open('?view=all&sort=sort-priority');
  vi.useFakeTimers();
  // Long enough for the delay after which a changed filter sends its request.
  const pause = () => act(() => vi.advanceTimersByTimeAsync(500));
  let answerLate = () => {};
  // The second request stays open until `answerLate` is called, by which time the filters have
  // moved on.
  search.mockImplementationOnce(
    () => new Promise((resolve) => (answerLate = () => resolve(answer({ tasks: [task('late')] })))),
  );
  await user.selectOptions(screen.getByLabelText('Sort By:'), 'Newest');
  await pause();
  expect(search).toHaveBeenCalledTimes(2);

  await user.click(button(/Filter by Project/));
  await user.click(button('p1'));
  expect(shown()).toBe('Task a'); // at once
  await user.keyboard('{Control>}');
  await user.click(button('p2'));
  await user.keyboard('{/Control}');
  await user.selectOptions(screen.getByLabelText('Sort By:'), 'Due Date');
  // The answer to 'Newest' comes in after projects and order have changed: 'late' must not show,
  // and no third request may have gone out before the pause.
  await act(async () => answerLate());
  expect(shown()).toBe('Task a,Task b');
  expect(search).toHaveBeenCalledTimes(2);
  await pause();
  // Three changes, two projects and an order, end in this single third request.
  expect(asked()[2]).toBe('|my_tasks|due_date|asc|1||p1+p2|');
  // Without Control the click replaces the choice, so p3 alone is selected. No loaded task belongs
  // to it, but its request is still to come, so the page must not say that there is no data.
  await user.click(button('p3'));
  expect([shown(), screen.queryByText('No data available')]).toEqual(['', null]); // nobody knows yet
  expect(button(/Filter by Project/).textContent).toContain('(1 selected)');
});

test('sections fold in the address, and a task that is put on hold stays in its own until the list is sorted again', async () => {
  stored = [task('a', { status: 'open' }), task('b', { status: 'hold' }), task('c', { priority: 'new' })];
  search.mockImplementation(async () => answer({ not_started_count: 40 }));
  const { user, store } = await open('?view=all&sort=sort-priority&new_collapsed=1');
  const headings = () => screen.getAllByRole('button', { name: /\(\d+\)$/ }).map(({ textContent }) => textContent);
  // The heading shows the server's count of 40 though one such task is loaded. Task c is folded
  // away by the address, and Task b because 'On Hold' starts folded.
  expect([headings(), shown()]).toEqual([['New (1)', 'Not Started (40)', 'On Hold (1)'], 'Task a']);
  await user.click(button(/^On Hold/));
  await user.click(button(/^Not Started/));
  await user.click(button(/^New/));
  // The address holds what differs from the start: 'On Hold' opened is written as 0, 'Not Started'
  // folded as 1, and 'New' loses its entry once it is open again.
  expect(address()).toContain('hold_collapsed=0&ns_collapsed=1');
  expect(address()).not.toContain('new_collapsed');
  await user.click(button(/^Not Started/));
  await user.click(button(/^New/));
  expect(address()).toMatch(/^(?!.*ns_collapsed).*new_collapsed=1/);
  await user.click(button(/^New/));

  act(() =>
    store.setItemFn('tasks', (tasks) => tasks.map((one) => (one.id === 'a' ? { ...one, status: 'hold' } : one))),
  );
  // Task a is on hold now, yet the counts stay: a row that jumped to another section would slip
  // from under the pointer.
  expect(headings()).toEqual(['New (1)', 'Not Started (40)', 'On Hold (1)']);
  act(() =>
    store.setItemFn('tasks', (tasks) => tasks.map((one) => (one.id === 'a' ? { ...one, status: 'live' } : one))),
  );
  // Task a is done by its new status 'live' and Task b is on hold, which leaves Task c.
  await user.click(button('Ready to work'));
  expect(shown()).toBe('Task c');
  await user.click(button('Ready to work'));
  // The server no longer lists the finished task; sorting again fetches that answer.
  stored = stored.slice(1);
  await user.click(resort()[0]!);
  expect(shown()).toBe('Task c,Task b');
});

test('what others do brings a task to the top of the list by activity', async () => {
  stored = [task('a'), task('b'), task('c')];
  const { store } = await open('?view=all');
  expect([shown(), resort().length]).toEqual(['Task a,Task b,Task c', 0]);
  // `99` below stands for somebody else; the person's own message must not move the task.
  const message = (task_id: string, company_user_id: number) =>
    act(() => store.setItem('newMessage', { item_type: 'TASK_MESSAGE', task_id, company_user_id, _receivedAt: 0 }));
  message('c', store.now().userData!.companyUser.id);
  expect(shown()).toBe('Task a,Task b,Task c');
  message('c', 99);
  act(() => store.setItem('lastSocketTaskUpdate', { taskId: 'b', timestamp: 1 }));
  // The later event goes on top: c rose by the message, then b by the update. Both 'Re-sort'
  // buttons appear now that the order differs from the loaded one.
  expect([shown(), resort().length]).toEqual(['Task b,Task c,Task a', 2]);
});

test('a list that could not be loaded does not look empty', async () => {
  search.mockResolvedValueOnce({ success: false });
  const { user } = await open('?view=all');
  expect([screen.queryByText('No data available'), screen.getByText("Couldn't load your tasks.")]).toEqual([
    null,
    expect.anything(),
  ]);
  await user.click(button('Try again'));
  expect(shown()).toBe('Task a,Task b');

  // From here on each request fails. A new order keeps the rows, while a new search empties the
  // list, since the rows held may not match it.
  search.mockResolvedValue({ success: false });
  await user.selectOptions(screen.getByLabelText('Sort By:'), 'Due Date');
  await screen.findByText("Couldn't load your tasks.");
  expect(shown()).toBe('Task a,Task b'); // only their order is unknown
  await user.type(screen.getByRole('textbox', { name: 'Search tasks' }), 'map{Enter}');
  // The four calls are the failed load, the retry, the new order and the search.
  await waitFor(() => expect([shown(), search.mock.calls.length]).toEqual(['', 4]));
});

test('while further pages may have tasks that fit, the list does not look empty', async () => {
  // With a second page unloaded, an empty result of the filter says nothing about the whole list.
  search.mockResolvedValue(answer({ last_page: 2 }));
  const { user } = await open('?view=all');
  await user.click(button('Needs direction'));
  expect([shown(), screen.queryByText('No data available')]).toEqual(['', null]);
});

test('a letter in the search draws no row, and a changed task draws its own alone', async () => {
  const drawn = new Set<string>();
  const noticing = (id: string, title = id) =>
    Object.defineProperty(task(id, { title }), 'job_board_meta', {
      enumerable: true,
      // Drawing a row reads this field, so a read notes the row as drawn. A row that stopped using
      // the field would make the test blind, which the count of 3 after opening guards against.
      get: () => (drawn.add(id), null),
    });
  stored = ['a', 'b', 'c'].map((id) => noticing(id));
  const { user, store } = await open('?view=all&sort=sort-newest');
  expect(drawn.size).toBe(3);
  drawn.clear();
  await user.type(screen.getByRole('textbox', { name: 'Search tasks' }), 'map');
  expect([...drawn]).toEqual([]);
  // `with` copies the array but keeps the other task objects, so the rows of a and c get the same
  // task as before and can skip drawing.
  act(() => store.setItemFn('tasks', (tasks) => tasks.with(1, noticing('b', 'New'))));
  expect([...drawn]).toEqual(['b']);
});
