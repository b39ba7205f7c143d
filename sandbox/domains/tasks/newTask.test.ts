/*
 * Drives task creation, deletion and restoring through requests to a sandbox server, and checks
 * the answers, the records behind them and the live events that other users hear. Each test starts
 * its own server on a clock set to 2 March 2026, so the tests may change records freely. Most
 * cases send the same valid task and override single fields, so a different outcome comes from
 * those fields.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Task, TaskUser } from '#core/records/task.ts';
import { testClock } from '../../clock.ts';
import { KESTREL, projectId, taskId, who } from '../../demoIds.ts';
import { listen } from '../../listen.ts';
import { change } from '../../rows.ts';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
beforeEach(async () => void (server = await startSandbox({ clock: testClock('2026-03-02T10:00:00Z') })));
afterEach(() => server.close());

const id = '5f0c2f5e-7a31-4c55-9a0e-0d8a4d1f7b11';
const task = { id, title: 'Pack the tent', project_id: projectId(1), due_date: '2026-03-09', tags: [2, 4] };

it('makes a task once, however often the request comes, and tells the others', async () => {
  const theo = await listen(server, 4);
  const mara = await signIn(server, 1);
  const create = () =>
    mara<{ task: Task; task_users: TaskUser[] }>('POST tasks', { task: { ...task, users: [who.theo], owner: null } });
  // The second request starts only after the first was answered, so it finds the task in the
  // records and must give back the same answer.
  const [made, again] = [await create(), await create()];
  // Arrays must match in length here, so of the two tag ids sent just one tag may come back.
  expect(made.task).toMatchObject({ due_date: '2026-03-09 00:00:00', status: 'open', tags: [{ title: 'Map' }] });
  // The people sent come first and the owner last, in the order in which addTask puts them on the
  // task.
  expect(made.task_users.map((row) => [row.company_user_id, row.role])).toEqual([
    [who.theo, 'assigned'],
    [who.mara, 'owner'],
  ]);
  expect(again).toEqual(made);
  expect(server.records.tasks.filter((row) => row.id === id)).toHaveLength(1);
  // Events arrive apart from the answer, hence the polling. Everybody concerned hears of the new
  // task before the assigned person gets their own notice.
  await expect.poll(() => theo.map((event) => event.item_type)).toEqual(['NEW_TASK', 'ASSIGNED_TASK']);
});

it('begins a task, and the next one of a series, with a status that the project allows', async () => {
  const mara = await signIn(server, 1);
  // The list begins with "completed", yet a new task must begin with "in-progress".
  await mara(`PUT projects/${projectId(1)}`, { status_list: 'completed,in-progress,hold' });
  const series = { recurrence_type: 'after_completion', recurrence_interval: 2, recurrence_unit: 'days' };
  const { task: made } = await mara<{ task: Task }>('POST tasks', { task: { ...task, ...series } });
  expect(made.status).toBe('in-progress');
  const done = await mara(`PUT tasks/${id}`, { status: 'completed' });
  expect(done).toMatchObject({ recurring_next_task: { status: 'in-progress' } });
});

it.each([
  ["a guest's task", 6, null, null, who.mara],
  ["a guest's task", 6, who.priya, null, who.priya],
  ["a guest's copy of a task of their own", 6, null, who.sam, who.mara],
  ["a member's task", 4, null, null, who.theo],
  ["a member's task, whose page still names who has left,", 4, who.ivo, who.ivo, who.mara],
])('%s (%i) belongs, where the default owner is %o, to somebody who sees it', async (_, user, wanted, sent, owner) => {
  const { projects } = server.records;
  change(
    projects,
    projects.find((row) => row.id === projectId(1))!,
    { default_task_owner: wanted },
  );
  const ask = await signIn(server, user);
  expect(await ask('POST tasks', { task: { ...task, owner: sent } })).toMatchObject({ task: { owner } });
  // Listening starts after the task is made, so the events of its creation do not get among those
  // compared below.
  const heard = await listen(server, user);
  const answer = { task_id: id, message: 'We look into it', room_type: KESTREL };
  await (
    await signIn(server, 2)
  )('POST new_task_messages', answer);
  // The guest is notified as a follower of the client room, though not on the task. Theo is
  // notified while he owns it, but not in the last row, where Mara does.
  await expect.poll(() => heard).toMatchObject([{ users_to_notify: user === 6 || owner === who.theo ? [user] : [] }]);
});

it('makes a task of a picture, which needs no title', async () => {
  const sam = await signIn(server, 6);
  const attachments = [{ name: 'pins.png', type: 'image/png', filename: '1-pins.png', file_path: '1-pins.png' }];
  // An empty title passes only together with an attachment; the table below shows that a blank one
  // without any is refused.
  const made = await sam('POST tasks', { task: { ...task, title: '', tags: [], attachments } });
  expect(made).toMatchObject({ success: true, task: { title: '' } });
});

it.each([
  ['without a title', 1, { title: ' ' }, 422],
  ['with an id that is none', 1, { id: '7' }, 422],
  ['from a guest for a project that is not theirs', 6, { project_id: projectId(2) }, 422],
  ['for a guest who would not see it', 1, { project_id: projectId(2), users: [who.sam] }, 422],
  ['for somebody who has left', 1, { users: [who.ivo] }, 422],
  ['below a sub-task', 1, { parent_task_id: taskId(10) }, 422],
  ['that was deleted meanwhile', 1, { id: taskId(23) }, 409],
])('refuses a task %s', async (_, user, fields, http) => {
  const before = server.records.tasks.length;
  const answer = await (await signIn(server, user))('POST tasks', { task: { ...task, ...fields } });
  expect(answer).toMatchObject({ http, success: false });
  // A refusal must come before anything is added, so the number of tasks stays the same.
  expect(server.records.tasks).toHaveLength(before);
});

it('deletes and restores a task with its sub-tasks', async () => {
  const [mara, sam, theo] = [await signIn(server, 1), await signIn(server, 6), await listen(server, 4)];
  const deleted = () => [9, 10, 11].map((n) => server.records.tasks.find((row) => row.id === taskId(n))!.deleted_at);
  expect(await sam(`DELETE tasks/${taskId(9)}`)).toMatchObject({ http: 403 });
  await mara(`DELETE tasks/${taskId(9)}`);
  expect(deleted()).toEqual(Array(3).fill('2026-03-02 10:00:00'));
  await expect.poll(() => theo.filter((event) => event.item_type === 'UPDATE_TASK')).toHaveLength(3);
  // A sub-task cannot come back while its parent is deleted. Restoring the parent brings back all
  // three.
  expect(await mara(`GET restore-task/${taskId(10)}`)).toMatchObject({ http: 422 });
  await mara(`GET restore-task/${taskId(9)}`);
  expect(deleted()).toEqual([null, null, null]);
  // The empty object stands for any second sub-task, so this checks that there are exactly two.
  expect(await mara(`GET tasks/${taskId(9)}/subtasks`)).toMatchObject({ subtasks: [{ id: taskId(10) }, {}] });
});
