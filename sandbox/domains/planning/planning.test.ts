/*
 * Runs the planning routes as two colleagues, Mara and Priya, each test on its own sandbox with
 * the clock at 10:00 UTC on March 4, 2026. It covers the planner, promises between the two, tasks
 * that keep being moved, and the weekly review. Several tests write as one person and read as the
 * other, to show what is shared and what stays with its owner.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Commitment, DayPlan } from '#core/records/planning.ts';
import type { TaskUser } from '#core/records/task.ts';
import { testClock } from '../../clock.ts';
import { taskId, who } from '../../demoIds.ts';
import { change } from '../../rows.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
let mara: Ask;
let priya: Ask;
beforeEach(async () => {
  server = await startSandbox({ clock: testClock('2026-03-04T10:00:00Z') }); // a Wednesday
  [mara, priya] = [await signIn(server, 1), await signIn(server, 2)];
});
afterEach(() => server.close());

it("keeps each person's plan whole and their blocks by day, and says who plans the same", async () => {
  // Mixes a task, a promise and a lead, because a plan must give back all three kinds of id
  // unchanged.
  const plan: DayPlan = { '2026-03-05': [{ id: taskId(3) }, { id: 'commitment_1' }, { id: 'lead_2' }] };
  await mara('PUT planner/plan', { plan });
  await mara('PUT planner/blocks', { date: '2026-03-05', blocks: [{ taskId: taskId(3), startMin: 540, endMin: 600 }] });
  const { records } = server;
  const west = records.companyUsers.find(({ id }) => id === who.priya)!;
  change(records.companyUsers, west, { timezone: 'Pacific/Pago_Pago' }); // where it is still Tuesday
  // March 3 has passed for Mara but not for Priya, so it must still show. March 2 has passed for
  // both; it comes second here, where it would win if passed days weren't removed first.
  await priya('PUT planner/plan', { plan: { '2026-03-03': [{ id: taskId(3) }], '2026-03-02': [{ id: taskId(3) }] } });
  // Sets a day without putting the task on the plan, the second way in which a colleague's
  // intention becomes visible.
  await priya(`POST task-schedule/${taskId(20)}`, { next_work_day: '2026-03-05' });
  // The two blocks on March 4 were there before; writing those of March 5 must not remove them.
  expect(await mara('GET planner')).toMatchObject({
    plan,
    blocks: { '2026-03-05': [{ taskId: taskId(3), startMin: 540, endMin: 600 }], '2026-03-04': { length: 2 } },
    others: {
      [taskId(3)]: [{ user: 'Priya Nair', date: '2026-03-03' }],
      [taskId(20)]: [{ user: 'Priya Nair', date: '2026-03-05' }],
    },
    leads: [{ id: 'lead_2', title: 'Saltmarsh Ceramics', who: 'Nadia Karim', lead_id: 2 }],
  });
  // In turn: no plan at all, a list that isn't empty, a key that is no date, and entries that are
  // no list.
  for (const bad of [undefined, [{ id: 1 }], { soon: [] }, { '2026-03-05': 'all' }]) {
    expect(await mara('PUT planner/plan', { plan: bad })).toMatchObject({ http: 422 });
  }
  expect(await mara('GET planner')).toMatchObject({ plan });
});

it('leaves the words of a promise to who gave it, and its end to both', async () => {
  const { commitment } = await mara<{ commitment: Commitment }>('POST commitments', {
    description: 'Show @[Priya Nair](1002) the draft',
    made_to_company_user_id: who.priya,
    due_date: '2026-03-06 14:00:00',
  });
  const path = `commitments/${commitment.id}`;
  expect(commitment).toMatchObject({
    status: 'open',
    due_date: '2026-03-06 14:00:00',
    made_to: { name: 'Priya Nair' },
  });
  expect(await priya(`PUT ${path}`, { description: 'Nothing' })).toMatchObject({ http: 403 });
  expect(await priya(`DELETE ${path}`)).toMatchObject({ http: 403 });
  // The mention in the description turns into the plain name in the task's title.
  expect(await mara(`POST ${path}/promote`)).toMatchObject({ task: { title: 'Show Priya Nair the draft' } });
  const tasks = server.records.tasks.length;
  // Promoting the same promise twice must not add a second task.
  await mara(`POST ${path}/promote`);
  expect(server.records.tasks).toHaveLength(tasks);
  // The receiver may not reword or delete the promise, as refused above, but may close it.
  expect(await priya(`PUT ${path}`, { status: 'done' })).toMatchObject({ commitment: { status: 'done' } });
  const { commitments } = await mara<{ commitments: Commitment[] }>('GET commitments', { status: 'resolved' });
  expect(commitments[0]).toMatchObject({ id: commitment.id });
});

it('notices a task once it was planned for days that passed three times', async () => {
  const plan = (date: string) =>
    mara<{ task_user: TaskUser }>(`POST task-schedule/${taskId(4)}`, { next_work_day: date });
  // Looks for the id anywhere in the answer's text, so the test doesn't depend on the shape of the
  // list.
  const found = async () => JSON.stringify(await mara('GET needs-noticing')).includes(taskId(4));
  // A passed day counts once the task is moved away from it. After these three calls only March 1
  // and 2 have been left behind, which makes two; moving on from March 3 makes the third.
  for (const day of ['2026-03-01', '2026-03-02', '2026-03-03']) await plan(day);
  expect(await found()).toBe(false);
  await plan('2026-03-05');
  expect(await found()).toBe(true);
  expect(await priya('GET needs-noticing')).toMatchObject({ slip_threshold: 3, over_budget: expect.any(Array) });
});

it("sums up a person's last seven days, and drafts the standup from them for each audience", async () => {
  expect(await mara('GET me/weekly-summary')).toMatchObject({
    tasks_closed: expect.arrayContaining([expect.objectContaining({ title: 'Draw the twelve trail icons' })]),
    projects_touched_count: expect.any(Number),
    top_project: { name: expect.any(String), hours: expect.any(Number) },
  });
  // Only a minimum length is checked, so the wording may change, but each audience must get more
  // than an empty frame.
  for (const audience of ['team', 'client', 'investors']) {
    const { standup } = await mara<{ standup: string }>('POST me/weekly-standup', { audience });
    expect(standup.length).toBeGreaterThan(40);
  }
  expect(await mara('POST me/weekly-standup', { audience: 'press' })).toMatchObject({ http: 422 });
});
