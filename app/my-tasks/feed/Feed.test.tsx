/*
 * Drives the whole feed by keys and clicks, and checks the requests that go out and the rows that
 * remain. The services are mocked, and beforeEach gives them answers that echo what was sent, so a
 * change travels from key to request to store and back into the rows. The tests share three open
 * tasks, a, b and c, due today and owned by the person, of which b alone has a row in taskUsers
 * unless a test says otherwise. Since j first lands on a, "jj" is the usual way to reach b.
 */
import { act, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { getTimeInStage } from '#core/lib/getTimeInStage.ts';
import { dayIn, now } from '#core/lib/time.ts';
import { getPlanner } from '#core/services/planner.ts';
import {
  scheduleTask,
  setTaskLaterAt,
  setTaskNextWorkDay,
  setTaskParkedAt,
  setTaskTodayDismissedOn,
} from '#core/services/taskPlanning.ts';
import { deleteTask, restoreTask, updateTask } from '#core/services/tasks.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { ME, sampleUserData } from '#testing/samples/person.ts';
import { sampleStatus, sampleTask, sampleTaskUser } from '#testing/samples/task.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { openDialog } from '#ui/dialogs/openDialog.ts';
import { Feed } from './Feed.tsx';

// Vitest lifts these mocks above the imports, so the feed already receives the mocked functions
// when it loads.
vi.mock('#core/services/tasks.ts');
vi.mock('#core/services/taskPlanning.ts');
vi.mock('#core/services/planner.ts');
// A bare spy that returns undefined. Its calls show which rows were drawn, which a test further
// down relies on.
vi.mock('#core/lib/getTimeInStage.ts', () => ({ getTimeInStage: vi.fn() }));
// The import sits inside the factory because the factory is lifted above the imports of this
// module and cannot use them.
vi.mock('#core/session/inOwnTurn.ts', async () => ({ inOwnTurn: (await import('#core/lib/inTurn.ts')).inTurn }));

const today = dayIn(0);
const tomorrow = dayIn(1);
const tasks = ['a', 'b', 'c'].map((id) =>
  sampleTask({ id, title: `Task ${id}`, status: 'open', due_date: today, owner: ME }),
);
/** The person's own row of a task. */
const rowOf = (task_id: string, fields = {}) => sampleTaskUser({ id: task_id.charCodeAt(0), task_id, ...fields });
/**
 * Its id is the character code of the task's letter, 98 for b, so requests by row id can be told
 * from requests by task id.
 */
const own = rowOf('b');
/**
 * The order matters: from "open" at 1, the next stage is "build" at 2.
 */
const statusLists = [
  sampleStatus({ value: 'open', parent_value: 'active', order: 1 }),
  sampleStatus({ value: 'build', title: 'Build', parent_value: 'active', order: 2 }),
];

beforeEach(() => {
  // Calls are cleared here and the answers set again below, so a refusal that one test installs
  // does not reach the next.
  vi.clearAllMocks();
  vi.mocked(getPlanner).mockResolvedValue({ success: true, plan: {}, blocks: {}, leads: [] });
  vi.mocked(updateTask).mockImplementation(async ({ id, status }) => ({
    success: true,
    task: sampleTask({ id: id!, status: status! }),
  }));
  vi.mocked(deleteTask).mockResolvedValue({ success: true });
  vi.mocked(restoreTask).mockResolvedValue({ success: true });
  vi.mocked(scheduleTask).mockImplementation(async (task_id, next_work_day) => ({
    success: true,
    task_user: rowOf(task_id, { next_work_day }),
  }));
  // These four requests differ in the one field they set. They take the id of the person's row,
  // not of the task, so the answer turns it back into a letter: 98 becomes "b".
  for (const [request, mark] of [
    [setTaskLaterAt, 'later_at'],
    [setTaskNextWorkDay, 'next_work_day'],
    [setTaskParkedAt, 'parked_at'],
    [setTaskTodayDismissedOn, 'today_dismissed_on'],
  ] as const) {
    vi.mocked(request).mockImplementation(async (id, value) => ({
      success: true,
      task_users: rowOf(String.fromCharCode(id), { [mark]: value }),
    }));
  }
});

/**
 * One array for all renders; a new one each time would look like a changed project filter.
 */
const NO_PROJECTS: readonly never[] = [];

/**
 * Stored reads the tasks from the store, so what an action changes there comes back to the feed as
 * props. The complementary element gives a test somewhere to put the focus outside the feed.
 */
function show(mode: 'attention' | 'today' = 'today', state = {}) {
  const Stored = () => (
    <>
      <Feed mode={mode} tasks={useSelect('tasks', (stored) => stored)} projectIds={NO_PROJECTS} />
      <div role="complementary" tabIndex={-1} />
    </>
  );
  // The given state is spread last and replaces whole keys: passing taskUsers drops b's row.
  return renderInApp(<Stored />, {
    state: { tasks, taskUsers: [own], statusLists, allowedFeatures: ['job-board'], ...state },
  });
}
const titles = () => [...document.querySelectorAll('.feed-title')].map((title) => title.textContent);
/**
 * Undefined while no row has the focus.
 */
const focused = () => document.querySelector('.feed-row.is-focused .feed-title')?.textContent;

test('the keys move the focus, and stay with the first and the last task', async () => {
  const { user } = show();
  const steps = [
    ['j', 'Task a'],
    ['{ArrowDown}', 'Task b'],
    ['jj', 'Task c'],
    ['k', 'Task b'],
    ['{ArrowUp}k', 'Task a'],
    ['{Escape}', undefined],
  ] as const;
  // The steps share one render, so each goes on from the last. From b, "jj" reaches c and then
  // stays there; "{ArrowUp}k" does the same at a.
  for (const [keys, title] of steps) {
    await user.keyboard(keys);
    expect(focused()).toBe(title);
  }
});

// The first part is typed with the focus on b. In "jd" the focus goes on to c, the last; once c is
// closed nothing stands below, so j lands on b. In "kx" it is a, the first, that closes, and k
// lands on b as well.
test.each([
  ['d', 'j', 'Task c'],
  ['m', 'k', 'Task a'],
  ['t', 'j', 'Task c'], // which now stands first
  ['jd', 'j', 'Task b'],
  ['kx', 'k', 'Task b'],
])('after %s on the second of three tasks, %s goes on where that task was', async (keys, key, title) => {
  const { user } = show();
  await user.keyboard(`jj${keys}${key}`);
  expect(focused()).toBe(title);
});

test('a button of a row that is pressed by key hands the keys back to the row', async () => {
  const { user } = show('attention');
  await user.keyboard('jj');
  // Keys pressed on a focused button are not the feed's, so the j after Enter works only if the
  // row has got them back.
  screen.getByRole('button', { name: 'Save for later: Task b' }).focus();
  await user.keyboard('{Enter}j');
  expect(focused()).toBe('Task c');
});

test('a folded section still counts its tasks, and unfolds when the keys come to it', async () => {
  const { user } = show('attention');
  const heading = screen.getByRole('button', { name: 'Due & Overdue (3)' });
  await user.click(heading);
  expect(titles()).toEqual([]);
  // The click left the focus on the heading, a button, where j would do nothing.
  act(() => heading.blur());
  await user.keyboard('j');
  expect(focused()).toBe('Task a');
});

const status = (value: string) => [{ id: 'b', status: value }];
/**
 * Undo sends the old time of the change along with the old status.
 */
const formerly = [{ id: 'b', status: 'open', changed_status_at: null }];

// In these rows, an undefined toast is not looked for and an undefined last entry skips Undo. The
// capital H shows that the case of a letter does not matter.
test.each([
  ['d', updateTask, status('completed'), 'Task completed', formerly],
  ['x', updateTask, status('closed'), 'Task closed', formerly],
  ['H', updateTask, status('hold'), 'Task on hold', formerly],
  ['n', updateTask, status('build'), 'Task advanced to "Build"', formerly],
  ['r', setTaskParkedAt, [own.id, expect.stringMatching(/T.*Z$/)], 'Reviewed — back in Backlog', [own.id, null]],
  ['b', updateTask, status('available'), 'Listed on Job Board', undefined],
  ['t', scheduleTask, ['b', today], undefined, undefined],
  ['m', scheduleTask, ['b', tomorrow], undefined, undefined],
] as const)(
  '%s changes the task with the focus, and Undo goes to the server',
  async (key, request, sent, done, undone) => {
    const { user } = show();
    await user.keyboard(`jj${key}`);
    await vi.waitFor(() => expect(request).toHaveBeenLastCalledWith(...sent));
    if (done) await screen.findByText(done);
    if (!undone) return;
    await user.click(screen.getByRole('button', { name: 'Undo' }));
    await vi.waitFor(() => expect(request).toHaveBeenLastCalledWith(...undone));
  },
);

test('a deleted task leaves at once and comes back with Undo; a refusal brings it back, too', async () => {
  const { user } = show();
  await user.keyboard('jj{Backspace}');
  // Looked up without waiting, unlike the return of the task below.
  expect(screen.queryByText('Task b')).toBeNull();
  await user.click(await screen.findByRole('button', { name: 'Undo' }));
  await screen.findByText('Task b');
  expect(restoreTask).toHaveBeenCalledOnce();

  vi.mocked(deleteTask).mockResolvedValue({ success: false, status: 403 });
  // No key moves the focus first, so this acts on b, which has just come back.
  await user.keyboard('{Delete}');
  await screen.findByText('Failed to delete task');
  expect(screen.getByText('Task b')).toBeTruthy();
});

test('who owns a task without being on it joins it first; others are told why nothing is saved', async () => {
  // With no rows in taskUsers, the person owns a but is not on it, while b belongs to someone
  // else.
  const { user } = show('today', { tasks: [tasks[0], { ...tasks[1], owner: 7 }], taskUsers: [] });
  await user.keyboard('jr');
  await vi.waitFor(() => expect(setTaskParkedAt).toHaveBeenCalled());
  // Planning for null puts the person on the task without choosing a day; parking needs the id of
  // the row that this answers with.
  expect(scheduleTask).toHaveBeenCalledWith('a', null);
  await user.keyboard('jr');
  await screen.findByText("Can't review — you're not assigned to this task");
});

test('guests neither delete a task of the team nor offer one on the job board', async () => {
  const userData = sampleUserData({ role: 'guest_user' });
  const { user } = show('today', { userData, tasks: [tasks[0], { ...tasks[1], owner: 7 }] });
  await user.keyboard('jjb{Delete}');
  await screen.findByText("Can't delete — only the team deletes this task");
  // The job board is among the allowed features here, so it is the guest's role that keeps both
  // requests from going out.
  expect([updateTask, deleteTask].map((request) => vi.mocked(request).mock.calls)).toEqual([[], []]);
  await user.keyboard('k{Delete}');
  expect(deleteTask).toHaveBeenCalledWith('a');
});

// Without a plan, b is dismissed for today and leaves the list. With a plan for today the plan is
// removed, yet b stays listed because it is also due today.
test.each([
  [null, setTaskTodayDismissedOn, today, 'Not today — back tomorrow', ['Task a', 'Task c']],
  [today, setTaskNextWorkDay, null, 'Removed from Today', ['Task a', 'Task b', 'Task c']],
])('the cross of a row takes its task off the plan, else out of sight until tomorrow', async (...expected) => {
  const [next_work_day, request, value, done, left] = expected;
  const { user } = show('today', { taskUsers: [{ ...own, next_work_day }] });
  await user.click(screen.getByRole('button', { name: "Not today — remove from today's list: Task b" }));
  expect(focused()).toBeUndefined();
  await screen.findByText(done);
  expect(request).toHaveBeenCalledWith(own.id, value);
  expect(titles()).toEqual(left);
  await user.click(screen.getByRole('button', { name: 'Undo' }));
  await vi.waitFor(() => expect(titles()).toHaveLength(3));
  // One expectation fits both cases: null is the earlier dismissal in the first, and today the
  // earlier plan in the second.
  expect(request).toHaveBeenLastCalledWith(own.id, next_work_day);
});

test('keys do nothing below a dialog, in a drawer, on buttons, and without the job board', async () => {
  const { user } = show('today', { allowedFeatures: [] });
  await user.keyboard('jb');
  for (const other of [screen.getByRole('complementary'), screen.getByRole('button', { name: 'Hide (?)' })]) {
    other.focus();
    await user.keyboard('d');
  }
  // Takes the focus off the button, so that the dialog is what holds back the next key.
  act(() => (document.activeElement as HTMLElement).blur());
  await act(
    async () =>
      void openDialog((close) => (
        <Dialog name="Above" onClose={close}>
          Above
        </Dialog>
      )),
  );
  await user.keyboard('d');
  expect(updateTask).not.toHaveBeenCalled();
  // Escape closes the dialog and leaves the feed's focus alone; had it cleared that too, d would
  // have no task to change.
  await user.keyboard('{Escape}d');
  expect(updateTask).toHaveBeenCalledOnce();
});

test('only rows that change are drawn again', async () => {
  const { user, store } = show();
  // Empties the list of calls as it reads it, so each reading covers what was drawn since the one
  // before.
  const drawn = () =>
    vi
      .mocked(getTimeInStage)
      .mock.calls.splice(0)
      .map(([task]) => (task as { id: string }).id);
  await user.keyboard('j');
  drawn();
  await user.keyboard('j');
  // Row a loses the focus and b gains it; c has no reason to be drawn.
  expect(drawn()).toEqual(['a', 'b']);
  // Replaces the third task and keeps the other two objects, which is what lets their rows be
  // skipped.
  act(() => store.setItemFn('tasks', (now) => now.with(2, { ...now[2]!, title: 'New' })));
  expect(drawn()).toEqual(['c']);
});

test('of many tasks that are planned at once, those that the server refuses stay selected and are named', async () => {
  vi.mocked(scheduleTask).mockImplementation(async (task_id, next_work_day) =>
    task_id === 'b'
      ? { success: false, status: 422, message: 'It is on hold.' }
      : { success: true, task_user: rowOf(task_id, { next_work_day }) },
  );
  const { user, store } = show('attention');
  await user.click(screen.getByRole('button', { name: 'Bulk Edit' }));
  for (const name of ['Task a', 'Task b']) await user.click(screen.getByText(name));
  await user.click(screen.getByRole('button', { name: 'Star for Today' }));
  await screen.findByText(`1 task snoozed to ${now().format('MMM D')}`);
  // The reason comes first, followed directly by the title of the task it applies to.
  expect(screen.getByRole('alert').textContent).toContain('It is on hold.Task b');
  expect(screen.getByText('1 selected')).toBeTruthy();
  // b had a row from the start and keeps its empty plan after the refusal; the row of a comes from
  // the server's answer and is added behind it.
  expect(store.now().taskUsers.map((row) => [row.task_id, row.next_work_day])).toEqual([
    ['b', null],
    ['a', today],
  ]);
});
