/*
 * Drives the bulk edit bar in a rendered app and checks what it sends, what the store then holds
 * and what the alert tells. The services are mocked: `open` fills both the store and `tasks`, from
 * which the default answers build a changed task, while the ids in `locked` are left out of a
 * joint answer and refused when sent alone. A test picks something in the bar, waits until that is
 * done and then reads the calls and the store.
 */
import { screen, within } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { dayIn } from '#core/lib/time.ts';
import type { Task, TaskUser } from '#core/records/task.ts';
import { assignUsersToTasks, unassignUsersFromTasks } from '#core/services/taskPeople.ts';
import { setTaskNextWorkDay } from '#core/services/taskPlanning.ts';
import { updateMultipleTasks, updateTask } from '#core/services/tasks.ts';
import { patchTask } from '#core/tasks/patchTask.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { ME, sampleCompanyUser } from '#testing/samples/person.ts';
import { sampleProject, sampleResource } from '#testing/samples/project.ts';
import { sampleStatus, sampleTag, sampleTask, sampleTaskUser } from '#testing/samples/task.ts';
import { BulkEditBar } from './BulkEditBar.tsx';

// With a factory the module has these exports and no others, so a further function that the bar
// comes to need must be added here.
vi.mock('#core/services/taskPeople.ts', () => ({ assignUsersToTasks: vi.fn(), unassignUsersFromTasks: vi.fn() }));
vi.mock('#core/services/taskPlanning.ts');
vi.mock('#core/services/tasks.ts', () => ({ updateMultipleTasks: vi.fn(), updateTask: vi.fn() }));

const together = vi.mocked(updateMultipleTasks);
const alone = vi.mocked(updateTask);
const assign = vi.mocked(assignUsersToTasks);
const plan = vi.mocked(setTaskNextWorkDay);

/** Ids of tasks that the server does not let anybody change. */
let locked: readonly string[];
/**
 * `open` sets them and the mocked answers read them when called, so a test must open the bar
 * before anything is sent. They stay as they were at the start, whatever the store does since.
 */
let tasks: readonly Task[];
const LOCKED = { success: false, status: 422, message: 'Its contract has ended.' } as const;

// The reset also drops the answers that a test has set for itself, so the defaults have to be
// given anew each time.
beforeEach(() => {
  vi.resetAllMocks();
  locked = [];
  // Fields that aren't sent keep the task's value, except `project_id`: without one in the request
  // the answer says null. Other fields, such as the contract, aren't taken over from the request.
  const answerTo = (sent: Parameters<typeof updateMultipleTasks>[0][number]): Task => {
    const task = tasks.find((one) => one.id === sent.id)!;
    const { status = task.status, priority = task.priority, project_id = null } = sent;
    const { worker_payout_approved = task.worker_payout_approved } = sent;
    return { ...task, status, priority, project_id, worker_payout_approved };
  };
  // A joint request succeeds even where tasks are refused; these are just absent from the answer,
  // and the bar has to notice that by their ids.
  together.mockImplementation(async (sent) => ({
    success: true,
    tasks: sent.filter(({ id }) => !locked.includes(id)).map(answerTo),
  }));
  // Sent alone, a locked task gets the reason for its refusal, which the joint answer doesn't
  // give.
  alone.mockImplementation(async (sent) =>
    locked.includes(sent.id!) ? LOCKED : { success: true, task: answerTo({ id: sent.id!, priority: sent.priority }) },
  );
});

const people = [ME, 1002].map((id) => sampleCompanyUser({ id, name: `Person ${id}` }));

/**
 * `props` come last and so replace the defaults, for instance the list of statuses. The title is
 * made from the id, since the alerts name tasks by title.
 */
function open(
  list: readonly Partial<Task>[],
  props: Partial<ComponentProps<typeof BulkEditBar>> = {},
  taskUsers: readonly TaskUser[] = [],
) {
  tasks = list.map((fields) => sampleTask({ title: `Task ${fields.id}`, ...fields }));
  return renderInApp(
    <BulkEditBar
      selectedTasks={tasks.map(({ id }) => id)}
      statusLists={[sampleStatus({ value: 'closed' })]}
      contracts={[{ id: 7, name: 'Care', type: 'retainer', inherited: true }]}
      {...props}
    />,
    { state: { tasks, taskUsers, company_users: people, projects: [sampleProject({ id: 'p2', name: 'Shop' })] } },
  );
}
const field = (label: string) => screen.getByLabelText<HTMLSelectElement>(label);
/**
 * The requests go on after the click has resolved, so a test has to wait for the bar's own sign
 * before it counts calls.
 */
const idle = () =>
  vi.waitFor(() => expect(screen.getByRole('group', { name: 'Bulk edit' }).getAttribute('aria-busy')).toBe('false'));

test('of 1,000 tasks the three refused ones are named with the reason, and all others have changed', async () => {
  locked = ['t5', 't500', 't999'];
  const { user, store } = open(Array.from({ length: 1000 }, (_, at) => ({ id: `t${at}` })));
  await user.selectOptions(field('Select priority...'), 'Low');
  await idle();

  // The sizes must add up to 1,000 with at most 200 in one request, which takes five or more; how
  // they are split beyond that is left open.
  const sizes = together.mock.calls.map(([sent]) => sent.length);
  expect(sizes.reduce((sum, size) => sum + size)).toBe(1000);
  expect(Math.max(...sizes)).toBeLessThanOrEqual(200);
  expect(together.mock.calls[0]![0].slice(0, 2)).toEqual([
    { id: 't0', priority: 'low' },
    { id: 't1', priority: 'low' },
  ]);
  // Just the three that the joint answers left out are sent again, one by one, to learn why.
  expect(alone.mock.calls.map(([{ id }]) => id)).toEqual(locked);
  expect(
    store
      .now()
      .tasks.filter(({ priority }) => priority !== 'low')
      .map(({ id }) => id),
  ).toEqual(locked);
  expect(screen.getByRole('alert').textContent).toContain('3 tasks stay as they were');
  // `textContent` joins the reason and the titles without a space between them. One reason stands
  // once for all its tasks.
  expect(screen.getByRole('alert').textContent).toContain('Its contract has ended.Task t5 · Task t500 · Task t999');
  expect(field('Select priority...').value).toBe('');

  // What has changed goes back, and nothing else.
  together.mockClear();
  // This stands for a later change by somebody: t7 no longer has the priority that the bulk edit
  // gave it, so the undo must leave it alone.
  patchTask(store, 't7', { priority: 'high' });
  await user.click(await screen.findByRole('button', { name: 'Undo' }));
  const priorities = () => new Set(store.now().tasks.map(({ priority }) => priority));
  await vi.waitFor(() => expect(priorities()).toEqual(new Set(['', 'high'])));
  const undone = together.mock.calls.flatMap(([sent]) => sent);
  // Of 1,000 tasks three were refused and t7 has changed since, which leaves 996.
  expect(undone).toHaveLength(996);
  expect(undone[0]).toEqual({ id: 't0', priority: '' });

  locked = [];
  await user.click(screen.getByRole('button', { name: 'Try again' }));
  await idle();
  // The retry goes back to a joint request and still knows the chosen priority, though the field
  // was emptied before.
  expect(together).toHaveBeenLastCalledWith(['t5', 't500', 't999'].map((id) => ({ id, priority: 'low' })));
  expect(screen.queryByRole('alert')).toBeNull();
});

test('without an answer nothing more is sent, and the choice stays in view', async () => {
  together.mockResolvedValue({ success: false });
  // 300 tasks don't fit into one request of 200, so a second one would follow if the first had
  // been answered.
  const { user, store } = open(Array.from({ length: 300 }, (_, at) => ({ id: `t${at}` })));
  await user.selectOptions(field('Assign to contract...'), 'Care (retainer) — client');
  await idle();
  expect(together).toHaveBeenCalledOnce();
  // The choice is kept here, unlike after a partial success, where the field is emptied; closing
  // the alert empties it too.
  expect(field('Assign to contract...').value).toBe('7');
  expect(screen.getByRole('alert').textContent).toContain('300 tasks stay as they were');
  expect(store.now().tasks.every((task) => task.project_contract_id === null)).toBe(true);
  await user.click(screen.getByRole('button', { name: 'Close' }));
  expect(field('Assign to contract...').value).toBe('');
});

test('a finished task of a series brings the next one', async () => {
  const next = sampleTask({ id: 'next', title: 'Again' });
  // Only the answer to a single update carries `recurring_next_task`, so b, which recurs, has to
  // go alone while a goes with the joint request.
  alone.mockImplementation(async ({ id }) => ({
    success: true,
    task: { ...tasks.find((task) => task.id === id)!, status: 'closed' },
    recurring_next_task: next,
  }));
  const { user, store } = open([{ id: 'a' }, { id: 'b', recurrence_active: true }]);
  await user.selectOptions(field('Select one status...'), 'closed');
  await idle();
  expect(together.mock.calls).toEqual([[[{ id: 'a', status: 'closed' }]]]);
  expect(store.now().tasks.map(({ id, status }) => [id, status])).toEqual([
    ['a', 'closed'],
    ['b', 'closed'],
    ['next', 'open'],
  ]);
});

test('reopened tasks lose the approval of their payouts, which comes back with "Undo"', async () => {
  const done = { status: 'closed', worker_payout_approved: true, changed_status_at: '2026-03-01 09:00:00' };
  // c is open already and has no approved payout, so it shows that only a and b get
  // `worker_payout_approved: false`.
  const { user } = open([{ id: 'a', ...done }, { id: 'b', ...done }, { id: 'c' }], { statusLists: [sampleStatus()] });
  await user.selectOptions(field('Select one status...'), 'open');
  await screen.findByText('2 payouts no longer approved');
  const ended = { status: 'open', worker_payout_approved: false };
  expect(together).toHaveBeenLastCalledWith([
    { id: 'a', ...ended },
    { id: 'b', ...ended },
    { id: 'c', status: 'open' },
  ]);
  await user.click(await screen.findByRole('button', { name: 'Undo' }));
  // The undo sends the former time of the status change along with status and approval. c was open
  // before, so there is nothing to take back for it.
  await vi.waitFor(() => expect(together).toHaveBeenLastCalledWith(['a', 'b'].map((id) => ({ id, ...done }))));
});

/**
 * One task for each case: two that move, a part that goes along with its parent a, a part whose
 * parent x isn't selected, and a task with credentials, which is refused while the vault is
 * locked.
 */
const family: readonly Partial<Task>[] = [
  { id: 'a' },
  { id: 'b' },
  { id: 'part of a', parent_task_id: 'a', tags: [sampleTag()] },
  { id: 'part of another', parent_task_id: 'x' },
  { id: 'with a login', files: [{ ...sampleResource(), has_vault_data: true }] },
];
// The moved tasks stay in the store with their new project, or leave it when the list is that of a
// project; the two refused ones stay either way.
test.each([
  [false, ['p2', 'p2', 'p2', null, null]],
  [true, [null, null]],
])(
  'tasks move with their parts, and a part does not move alone; out of the list: %s',
  async (isProjectsPage, projects) => {
    const { user, store } = open(family, { isProjectsPage });
    // The second round begins with the check that nothing was sent, which proves that "Cancel" had
    // no effect.
    for (const answer of ['Cancel', 'Move']) {
      await user.selectOptions(field('Select project to move'), 'Shop');
      const question = await screen.findByRole('alertdialog', { name: 'Move 4 tasks to Shop?' });
      expect(together).not.toHaveBeenCalled();
      await user.click(within(question).getByRole('button', { name: answer }));
    }
    await screen.findByText('3 tasks moved to Shop');
    await idle();
    // Only a and b are sent. The part of a counts among the three moved and changes in the store
    // without a request of its own.
    expect(together.mock.calls).toEqual([[['a', 'b'].map((id) => ({ id, project_id: 'p2' }))]]);
    expect(store.now().tasks.map(({ project_id }) => project_id)).toEqual(projects);
    expect(store.now().tasks.flatMap(({ tags }) => tags)).toEqual([]); // those are of the former project
    const told = screen.getByRole('alert').textContent;
    expect(told).toContain("Change the parent task's project instead.Task part of another");
    expect(told).toContain('Unlock your vault before moving a task with credentials.Task with a login');
  },
);

test('a task that was moved on since goes back once that is undone, too', async () => {
  const { user, store } = open([{ id: 'a', project_id: 'p1', tags: [sampleTag({ id: 3 })] }], {
    isProjectsPage: false,
  });
  await user.selectOptions(field('Select project to move'), 'Shop');
  const question = await screen.findByRole('alertdialog');
  expect(question.textContent).toContain('It loses its tags.');
  await user.click(within(question).getByRole('button', { name: 'Move' }));
  await screen.findByText('1 task moved to Shop');
  await idle();
  // p3 is neither where the task came from nor where the move took it, so an undo would overwrite
  // a later decision and is refused.
  patchTask(store, 'a', { project_id: 'p3' });
  await user.click(screen.getByRole('button', { name: 'Undo' }));
  await screen.findByText('Task a: It has been moved on since.');
  expect(alone).toHaveBeenCalledOnce();
  // Back in p2 the task is as the move left it, and the renewed offer to undo can go through.
  patchTask(store, 'a', { project_id: 'p2' });
  const offer = await screen.findByText('1 task not undone');
  await user.click(within(offer.parentElement!).getByRole('button', { name: 'Undo' }));
  // A move costs the task its tags, so the way back has to name them, by id, together with the
  // contract.
  const back = { id: 'a', project_id: 'p1', project_contract_id: null, tags: [3] };
  await vi.waitFor(() => expect(alone).toHaveBeenLastCalledWith(back));
});

test('only saved stars count; who is not on a task joins it first', async () => {
  const today = dayIn(0);
  const row = (task_id: string, id: number) => sampleTaskUser({ task_id, id });
  assign.mockResolvedValue({ success: true, taskUsers: [row('c', 3)] });
  // The plan is kept on the row of a person on a task, so the mock goes by row id: 2 is the row on
  // b, which is refused.
  plan.mockImplementation(async (id, next_work_day) =>
    id === 2 ? LOCKED : { success: true, task_users: { ...row('', id), next_work_day } },
  );
  const { user, store } = open([{ id: 'a' }, { id: 'b' }, { id: 'c' }], {}, [row('a', 1), row('b', 2)]);
  await user.click(screen.getByRole('button', { name: 'Star selected for today' }));
  expect(await screen.findByText('Starred 2 tasks for today')).toBeTruthy();
  // a and b have a row already; only c needs one before it can be starred.
  expect(assign.mock.calls).toEqual([[{ task_ids: ['c'], assigned_users: [ME] }]]);
  expect(store.now().taskUsers.map((one) => one.next_work_day)).toEqual([today, null, today]);
  expect(screen.getByRole('alert').textContent).toContain('Its contract has ended.Task b');
  await user.click(screen.getByRole('button', { name: 'Unstar selected' }));
  // b is counted as well, though its row would still be refused: it had no star to lose.
  expect(await screen.findByText('Unstarred 3 tasks')).toBeTruthy();
});

test('people are put on all tasks together, and taken off one by one', async () => {
  // The same person on the same task gets the same row id in every answer: 1002 has 971002 on a
  // and 981002 on b, as the character codes are 97 and 98.
  assign.mockImplementation(async ({ task_ids, assigned_users }) => ({
    success: true,
    taskUsers: task_ids.flatMap((task_id) =>
      assigned_users.map((id) =>
        sampleTaskUser({ task_id, company_user_id: id, id: id + 10_000 * task_id.charCodeAt(0) }),
      ),
    ),
  }));
  vi.mocked(unassignUsersFromTasks).mockResolvedValue({ success: true });
  const { user, store } = open([{ id: 'a' }, { id: 'b', owner: ME }]);
  const pick = (id: number) => user.click(within(screen.getByRole('dialog')).getByText(`Person ${id}`));

  await user.click(screen.getByRole('button', { name: 'Assign people' }));
  await pick(ME);
  await pick(1002);
  // Each pick sends the whole choice so far, so the second request names the first person again.
  expect(assign.mock.calls.map(([sent]) => sent.assigned_users)).toEqual([[ME], [ME, 1002]]);
  // Two people on two tasks make four rows: those that the second answer repeats must replace the
  // first ones, not join them.
  expect(store.now().taskUsers).toHaveLength(4);

  await user.click(screen.getByRole('button', { name: 'Unassign people' }));
  await pick(ME);
  // Only the row on a goes. On b the person is also the owner, so that row stays, with the role
  // `owner`.
  expect(store.now().taskUsers.map((row) => [row.task_id, row.company_user_id, row.role])).toEqual([
    ['b', ME, 'owner'], // who keeps the own plan for it
    ['a', 1002, 'assigned'],
    ['b', 1002, 'assigned'],
  ]);
});
