/*
 * Sends requests to a sandbox that is started anew for each test, and checks who is on a task
 * afterwards. The results are read from the answers, from the events a listener collects and
 * straight from the server's records. The clock is set by hand, since the tests compare planned
 * days with fixed dates.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { testClock } from '../../clock.ts';
import { taskId, who } from '../../demoIds.ts';
import { listen } from '../../listen.ts';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
beforeEach(async () => void (server = await startSandbox({ clock: testClock('2026-03-02T10:00:00Z') })));
afterEach(() => server.close());

it('sets who is on a task, tells those who come and go, and keeps the owner', async () => {
  // The listener has to be there before the request, or it would miss the events.
  const [theo, tomas] = [await listen(server, 4), who.tomas];
  const mara = await signIn(server, 1);
  // The list names Tomas alone, so Theo has to go, while Mara stays as the owner without being
  // named.
  const answer = await mara('POST tasks-progress', { task_id: taskId(2), assigned_users: [tomas], step: '' });
  expect(answer).toMatchObject({
    status: 'success',
    users: [
      { company_user_id: tomas, role: 'assigned' },
      { company_user_id: who.mara, role: 'owner', next_work_day: '2026-03-02' },
    ],
  });
  // Polls, as events arrive apart from the answer. The first TASK_USER is Mara's row turning from
  // 'assigned' to 'owner', the next three events are Theo's removal and the last two Tomas's
  // arrival.
  await expect
    .poll(() => theo.map((event) => event.item_type))
    .toEqual(['TASK_USER', 'DELETE_TASK_USER', 'TASK_MESSAGE', 'UNASSIGNED_TASK', 'TASK_USER', 'TASK_MESSAGE']);
  // Theo hears of his removal although his row is gone by then.
  expect(theo[1]).toMatchObject({ users_list: expect.arrayContaining([4]), company_user_id: who.theo });
});

it('lets everybody plan their own tasks', async () => {
  const own = server.records.taskUsers.find((row) => row.task_id === taskId(7) && row.company_user_id === who.theo)!;
  const mark = { attribute: 'next_work_day', value: '2026-03-04' };
  const [theo, june] = [await signIn(server, 4), await signIn(server, 9)];
  expect(await theo(`PATCH task_users/${own.id}`, mark)).toMatchObject({
    task_users: { id: own.id, next_work_day: '2026-03-04', user: { id: 4 } },
  });
  // June neither has this row nor is an admin, which plan changes for others require.
  expect(await june(`PATCH task_users/${own.id}`, mark)).toMatchObject({ http: 403 });
  // The role is no planning mark, so even the person whose row it is can't set it this way.
  expect(await theo(`PATCH task_users/${own.id}`, { ...mark, attribute: 'role' })).toMatchObject({ http: 422 });
  expect(await theo(`PATCH task_users/${own.id}`, { ...mark, value: null })).toMatchObject({
    task_users: { next_work_day: null },
  });
});

it('passes a task from owner to owner', async () => {
  const mara = await signIn(server, 1);
  const peopleOn = () =>
    server.records.taskUsers
      .filter((row) => row.task_id === taskId(17))
      .map(({ company_user_id, role }) => [company_user_id, role]);
  await mara(`PUT tasks/${taskId(17)}`, { owner: who.priya });
  expect(peopleOn()).toEqual([
    [who.theo, 'assigned'],
    [who.priya, 'owner'],
  ]);
  // Theo already has a row, which stays 'assigned' when he becomes the owner; no second one is
  // added. Priya was there as the owner alone, so her row goes.
  await mara(`PUT tasks/${taskId(17)}`, { owner: who.theo });
  expect(peopleOn()).toEqual([[who.theo, 'assigned']]);
});

it('puts people on several tasks and takes them off', async () => {
  const mara = await signIn(server, 1);
  const task_ids = [taskId(2), taskId(3)];
  const onTasks = (person: number) =>
    server.records.taskUsers.filter((row) => task_ids.includes(row.task_id) && row.company_user_id === person);
  const answer = await mara('POST tasks/assign-users/multiple', { task_ids, assigned_users: [who.priya, who.theo] });
  // Two people on two tasks make four rows.
  expect(answer.taskUsers).toHaveLength(4);
  expect(onTasks(who.mara)).toHaveLength(2);
  // Mara is taken off as well, but she owns both tasks, so her rows turn to 'owner' instead of
  // going.
  await mara('POST tasks/unassign-users/multiple', { task_ids, unassigned_users: [who.theo, who.mara] });
  expect([who.theo, who.priya, who.mara].map((person) => onTasks(person).map((row) => row.role))).toEqual([
    [],
    ['assigned', 'assigned'],
    ['owner', 'owner'],
  ]);
});
