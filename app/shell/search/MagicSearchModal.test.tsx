/*
 * Drives the search modal through the keyboard and the mouse while each request stays open until
 * the test answers it. That lets answers arrive late, fail, or meet a store that has changed
 * meanwhile. Timers are fake, so a test has to pause before a changed search is sent. Requests are
 * addressed by their place in the order of sending, the first one being sent during the setup.
 */
import { act, screen } from '@testing-library/react';
import { type UserEvent } from '@testing-library/user-event';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { describeDueDate } from '#components/tasks/dueDate/describeDueDate.ts';
import { searchAllTasks } from '#core/services/taskLists.ts';
import { type AppStore } from '#core/store/createAppStore.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { ME } from '#testing/samples/person.ts';
import { sampleFoundTask, sampleTaskUser } from '#testing/samples/task.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { stubListEnd } from '#testing/stubListEnd.ts';
import MagicSearchModal from './MagicSearchModal.tsx';

vi.mock('#core/services/taskLists.ts', () => ({ searchAllTasks: vi.fn() }));
// Counting its calls thus shows whether rows were drawn again.
vi.mock('#components/tasks/dueDate/describeDueDate.ts', () => ({ describeDueDate: vi.fn() })); // asked at each drawing of a row

type Answer = Awaited<ReturnType<typeof searchAllTasks>>;
const search = vi.mocked(searchAllTasks);
/** Answers the requests in the order in which they were sent. */
let answers: ((answer: Answer) => void)[];
let reachEnd: () => Promise<void>;
let store: AppStore;
let user: UserEvent;

beforeEach(async () => {
  answers = [];
  // The promise stays pending and its resolver is kept, so a test decides when each answer comes.
  search.mockReset().mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  reachEnd = stubListEnd();
  // Has to come before rendering, or the timers that the modal starts would be real ones.
  vi.useFakeTimers();
  ({ store, user } = renderInApp(<MagicSearchModal />));
  // Lets the first search go out, so answer(0, …) has a request to settle in each test.
  await pause();
});
afterEach(() => void vi.useRealTimers());

const pause = () => act(() => vi.advanceTimersByTimeAsync(500));
/**
 * An async act also waits for the updates that follow the answer, so the rows can be read right
 * after it.
 */
const answer = (at: number, with_: Answer) => act(async () => answers[at]!(with_));
/** What was asked for, without the signal. */
const questions = () => search.mock.calls.map((call) => call.slice(0, 7));
const titles = () =>
  screen.queryAllByRole('listitem').map((row) => row.querySelector('[data-task-title]')!.textContent);
const field = () => screen.getByRole<HTMLInputElement>('combobox', { name: 'Search tasks' });

/**
 * Reading the title in base 36 gives each task user its own number: a1 is 10 × 36 + 1 = 361, and
 * a2 is 362.
 */
const found = (title: string) =>
  sampleFoundTask({ id: title, title, task_users: [sampleTaskUser({ id: parseInt(title, 36), task_id: title })] });
const page = (current_page: number, total: number, ...names: readonly string[]): Answer => ({
  success: true,
  tasks: { data: names.map(found), current_page },
  total,
});

test('a burst of changes is one request, and another order never shows rows of the last one', async () => {
  expect(questions()).toEqual([[-1, '', '', 1, 'activity', '', '']]);
  await answer(0, page(1, 41, 'a1', 'a2'));
  await reachEnd();
  // The second page repeats a2, as happens when rows move between two requests. It must be listed
  // once.
  await answer(1, page(2, 41, 'a2', 'a3'));
  expect(titles()).toEqual(['a1', 'a2', 'a3']);
  // Leaves the request for page 3 open, so that its answer can come after the order has changed.
  await reachEnd();
  const list = document.getElementById('searchBarDiv')!;
  list.scrollTop = 900;
  await user.click(screen.getByRole('button', { name: 'Priority', pressed: false }));
  // Typing !cri and Enter picks the priority Critical and takes it out of the text. What is left
  // is the text web with the priority high.
  await user.type(field(), 'web !cri{Enter}');
  // This answer belongs to the old order, so a4 must appear neither in the list nor, below, in the
  // store.
  await answer(2, page(3, 41, 'a4'));
  expect([titles(), list.scrollTop]).toEqual([['a1', 'a2', 'a3'], 900]); // until there is something better
  await pause();
  await answer(3, page(1, 20, 'p1'));
  // The first answer to the new search replaces the rows and moves the list back to its top.
  expect([titles(), list.scrollTop]).toEqual([['p1'], 0]);
  expect(questions().slice(1)).toEqual([
    [-1, '', '', 2, 'activity', '', ''],
    [-1, '', '', 3, 'activity', '', ''],
    [-1, '', 'web', 1, 'priority', 'high', ''],
  ]);
  // The people of a1 to a3 stay in the store although those tasks are no longer listed.
  expect(store.now().taskUsers.map(({ task_id }) => task_id)).toEqual(['a1', 'a2', 'a3', 'p1']);

  await user.click(screen.getByRole('button', { name: 'Remove filter Critical' }));
  expect(document.activeElement).toBe(field());
  await pause();
  expect(questions().at(-1)).toEqual([-1, '', 'web', 1, 'priority', '', '']);
});

test('who has joined a task since the search was sent is newer than its answer', async () => {
  const joined = sampleTaskUser({ id: 7, task_id: 'a1', company_user_id: 1002 });
  // Added while the first request is still open. The answer also brings somebody for a1, who must
  // not replace this row, whereas a2 is filled from the answer.
  act(() => store.addItems('taskUsers', [joined]));
  await answer(0, page(1, 2, 'a1', 'a2'));
  expect(store.now().taskUsers.map(({ task_id, company_user_id }) => [task_id, company_user_id])).toEqual([
    ['a1', 1002],
    ['a2', ME],
  ]);
});

test('a search that fails says so and can be repeated; one that finds nothing says that', async () => {
  await answer(0, { success: false });
  expect(screen.getByRole('alert').textContent).toContain('The search got no answer.');
  await user.click(screen.getByRole('button', { name: 'Try again' }));
  expect(document.activeElement).toBe(field());
  await pause();
  // Trying again sent a second request, hence place 1.
  await answer(1, page(1, 0));
  expect(screen.queryByRole('alert')).toBeNull();
  expect(screen.getByText('No tasks found')).toBeTruthy();
});

test('the arrow keys lead from the field through the results and back, and Enter opens', async () => {
  await answer(0, page(1, 2, 'a1', 'a2'));
  // Goes to a1, to a2, back to a1 and then to the field.
  await user.keyboard('{ArrowDown}{ArrowDown}{ArrowUp}{ArrowUp}');
  expect(document.activeElement).toBe(field());
  // The third press finds no row below a2 and stays there, so Enter opens a2.
  await user.keyboard('{ArrowDown}{ArrowDown}{ArrowDown}{Enter}');
  expect(store.now().currentView).toMatchObject({ type: 'task', id: 'a2', position: 'standalone' });
});

test('neither typing nor what happens to others draws a row again', async () => {
  await answer(0, page(1, 2, 'a1', 'a2'));
  // Forgets the first drawing of the rows, so that only later ones count.
  vi.mocked(describeDueDate).mockClear();
  await user.type(field(), 'web');
  act(() => {
    // Both changes concern a3, which isn't in the list, and somebody else.
    store.updateItem('timers', sampleTimer({ id: 1, task_id: 'a3', company_user_id: 1001, status: 'running' }));
    store.updateItem('taskUsers', { id: 9, task_id: 'a3', company_user_id: 1001 });
  });
  expect(describeDueDate).not.toHaveBeenCalled();
});
