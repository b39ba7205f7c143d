/*
 * Checks who counts as working on a task when people on it have left the company. The table calls
 * `workersOn` directly with made-up people. The two longer tests go through requests to a running
 * sandbox and show that the same rule reaches the summary, the events, recurring tasks and the
 * search.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { OwnerSummary } from '#core/records/ownerSummary.ts';
import type { Task, TaskUser } from '#core/records/task.ts';
import { testClock } from '../../clock.ts';
import { KESTREL, projectId, taskId, who } from '../../demoIds.ts';
import { listen } from '../../listen.ts';
import { change } from '../../rows.ts';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';
import type { TaskUserRow } from './taskRecords.ts';
import { workersOn } from './workersOn.ts';

let server: Sandbox;
// The tests write to the records, so each gets a sandbox of its own, with a clock that gives the
// same days on every run.
beforeEach(async () => void (server = await startSandbox({ clock: testClock('2026-03-02T10:00:00Z') })));
afterEach(() => server.close());

const { mara, priya, lena, theo, ivo, sam, tomas, june } = who;
const setDefaultOwner = (default_task_owner: number | null) => {
  const { projects } = server.records;
  change(
    projects,
    projects.find(({ id }) => id === projectId(1))!,
    { default_task_owner },
  );
};

// In the first two cases nobody has left, and the default owner plays no part. From the third on
// ivo is somebody who has left: of [ivo, theo] only theo remains. Once no team member remains, the
// default task owner is tried, then the primary owner. Tomas is passed over as default owner
// because his role isn't one of the team's.
it.each<[string, assigned: number[], owner: number, defaultOwner: number | null, workers: number[]]>([
  ['whoever is assigned', [theo, sam], mara, priya, [theo, sam]],
  ['its owner without them', [], lena, priya, [lena]],
  ['those who are left', [ivo, theo], ivo, priya, [theo]],
  ['its owner once they have left', [ivo], lena, priya, [lena]],
  ["else the project's default task owner", [ivo], ivo, priya, [priya]],
  ['also beside a guest or a vendor', [ivo, sam, tomas], ivo, june, [june]],
  ['the primary owner where there is none', [], ivo, null, [mara]],
  ['the primary owner where that one has left, too', [ivo], ivo, ivo, [mara]],
  ['the primary owner where that one never signs in', [ivo], ivo, tomas, [mara]],
])('a task is worked on by %s', (_, assigned, owner, defaultOwner, workers) => {
  setDefaultOwner(defaultOwner);
  // An owner who is assigned as well gets one row, as assigned. The rows hold just the two fields
  // that `workersOn` reads, hence the cast.
  const people = [...new Set([...assigned, owner])].map(
    (id) => ({ company_user_id: id, role: assigned.includes(id) ? 'assigned' : 'owner' }) as TaskUserRow,
  );
  const task = server.records.tasks.find(({ id }) => id === taskId(7))!;
  expect(workersOn(task, server.records, people)).toEqual(workers);
});

it('somebody stands in for a colleague who has left, until they are back', async () => {
  setDefaultOwner(priya);
  const [asMara, asPriya, asSam] = [await signIn(server, 1), await signIn(server, 2), await signIn(server, 6)];
  const id = taskId(900);
  const series = { recurrence_type: 'after_completion', recurrence_interval: 1, recurrence_unit: 'days' };
  const task = { id, title: 'Water levels', project_id: projectId(1), owner: theo, users: [theo], priority: 'urgent' };
  await asMara('POST tasks', { task: { ...task, ...series } });
  const isFirst = async () => {
    const { sections } = await asPriya<OwnerSummary>('GET home/owner-summary');
    return sections.start_here.some((row) => row.task.id === id);
  };
  // As long as theo is active the task is his alone, so priya's summary doesn't start with it.
  expect(await isFirst()).toBe(false);

  await asMara(`PUT company_users/${theo}`, { status: 'inactive' });
  expect(await isFirst()).toBe(true);
  // Listening has to begin before the message is sent, or its event could be missed.
  const heard = await listen(server, 2);
  await asSam('POST new_task_messages', { task_id: id, message: 'Is the ford open?', room_type: KESTREL });
  // The event may arrive later than the answer to the request, so this waits for it.
  await expect.poll(() => heard).toMatchObject([{ item_type: 'TASK_MESSAGE', users_to_notify: [2] }]);

  const done = await asMara<{ recurring_next_task: Task; recurring_next_task_users: TaskUser[] }>(`PUT tasks/${id}`, {
    status: 'completed',
  });
  // The next task is really given to priya, with a row of her own, while on the first one she only
  // stands in.
  expect(done.recurring_next_task.owner).toBe(priya);
  expect(done.recurring_next_task_users).toMatchObject([{ company_user_id: priya, role: 'assigned' }]);
  expect(await asMara(`PUT tasks/${id}`, { status: 'open' })).toHaveProperty('recurring_task_taken_back');

  await asMara(`PUT company_users/${theo}`, { status: 'active' });
  expect(await isFirst()).toBe(false);
  // Theo's row was there all along. Standing in is worked out at each reading, so his return needs
  // no repair of the task.
  expect(await (await signIn(server, 4))(`GET tasks/${id}/quick`)).toMatchObject({
    task: { owner: theo, task_users: [{ company_user_id: theo, role: 'assigned' }] },
  });
});

it('whoever stands in for somebody finds their open tasks among the own ones', async () => {
  setDefaultOwner(june);
  const asJune = await signIn(server, 9);
  const own = async (query = {}) =>
    (await asJune<{ tasks: Task[] }>('GET tasks/search', { tab: 'my_tasks', ...query })).tasks.map(({ id }) => id);
  // Both lists are taken before the swap below, so that only its effect shows in the comparisons.
  const [before, finished] = [await own(), await own({ status: 'completed' })];
  const { records } = server;
  // The row is fetched before the filter drops it, as its copy for ivo keeps the other fields.
  // With ivo alone on the task, june has to stand in.
  const row = records.taskUsers.find(({ task_id }) => task_id === taskId(7))!;
  records.taskUsers = records.taskUsers.filter(({ task_id }) => task_id !== taskId(7));
  records.taskUsers.push({ ...row, company_user_id: ivo });
  expect((await own()).filter((id) => !before.includes(id))).toEqual([taskId(7)]);
  expect(await own({ status: 'completed' })).toEqual(finished);
});
