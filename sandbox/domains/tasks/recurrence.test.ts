/*
 * Follows recurring tasks through requests: setting the rule, finishing a task, reading the
 * history of its series and reopening what was finished. The last test merges pull requests. Each
 * test has a fresh server on a clock set to Monday, 2 March 2026, from which the expected due
 * dates follow.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Task } from '#core/records/task.ts';
import { testClock } from '../../clock.ts';
import { taskId, who } from '../../demoIds.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
beforeEach(async () => void (server = await startSandbox({ clock: testClock('2026-03-02T10:00:00Z') })));
afterEach(() => server.close());

it('lets a task come again, and keeps the history of its series', async () => {
  const mara = await signIn(server, 1);
  const path = `tasks/${taskId(1)}/recurrence`;
  const weekly = { recurrence_type: 'fixed_schedule', recurrence_schedule: 'day_of_week', recurrence_unit: null };
  // Weekdays run from 0 to 6, so 7 never comes. The text "5" in the next request is accepted as a
  // number.
  expect(await mara(`PUT ${path}`, { ...weekly, recurrence_interval: 7 })).toMatchObject({ http: 422 });
  expect(await mara(`PUT ${path}`, { ...weekly, recurrence_interval: '5' })).toMatchObject({
    task: { recurrence_group_id: expect.any(String) },
  });
  const done = await mara(`PUT tasks/${taskId(1)}`, { status: 'completed' });
  // Day 5 is a Friday, and 6 March is the first one after the day of finishing.
  expect(done).toMatchObject({ recurring_next_task: { due_date: '2026-03-06 00:00:00' } });
  // The newest comes first. Only the new task is still active, so that finishing the old one again
  // does not split the series.
  expect(await mara(`GET ${path}-history`)).toMatchObject({
    history: [
      { status: 'open', recurrence_active: true },
      { id: taskId(1), status: 'completed', recurrence_active: false },
    ],
  });
});

// The flags say whether the reopened task carries the series on, and whether the next task is
// taken back. Reading leaves the next task as it was made, so it is withdrawn. A deleted one
// leaves nothing to withdraw, but the series still goes on. Any of the other actions keeps the
// next task, and the reopened one stays inactive.
it.each<[string, (ask: Ask, next: string) => unknown, goesOn: boolean, isTakenBack?: boolean]>([
  ['only read', (ask, next) => ask(`GET tasks/${next}/0`), true, true],
  ['deleted', (ask, next) => ask(`DELETE tasks/${next}`), true],
  ['renamed', (ask, next) => ask(`PUT tasks/${next}`, { title: 'Update the shop' }), false],
  ['assigned', (ask, next) => ask('POST tasks-progress', { task_id: next, assigned_users: [who.june] }), false],
  ['planned', (ask, next) => ask(`POST task-schedule/${next}`, { next_work_day: '2026-03-17' }), false],
  ['written to', (ask, next) => ask('POST new_task_draft_messages', { task_id: next, message: 'Wait' }), false],
  ['tracked', (ask, next) => ask('POST timer/start-project-timer', { task_id: next }), false],
])('a series whose next task was %s goes on in the reopened one: %3$o', async (_, act, goesOn, isTakenBack) => {
  const mara = await signIn(server, 1);
  const path = `PUT tasks/${taskId(12)}`;
  // Remembered before finishing, because reopening means sending this same status again.
  const { status } = server.records.tasks.find(({ id }) => id === taskId(12))!;
  const { recurring_next_task: next } = await mara<{ recurring_next_task: Task }>(path, { status: 'completed' });
  expect(await act(mara, next.id)).toMatchObject({ success: true });
  const answer = await mara<{ recurring_task_taken_back?: Task }>(path, { status });
  expect(answer).toMatchObject({ task: { recurrence_active: goesOn } });
  expect(answer.recurring_task_taken_back?.id).toBe(isTakenBack ? next.id : undefined);
  // The next task can be read exactly when the series did not return to the reopened one;
  // otherwise two tasks would carry it.
  expect(await mara(`GET tasks/${next.id}/quick`)).toMatchObject({ success: !goesOn });
  const again = await mara(path, { status: 'completed' });
  // Finishing a second time makes another task only if the reopened one is active again.
  expect(again.recurring_next_task !== undefined).toBe(goesOn);
});

it('merges a pull request for owners, unless the code host refuses', async () => {
  const [mara, theo] = [await signIn(server, 1), await signIn(server, 4)];
  const merge = (ask: typeof mara, number: number) => ask(`POST tasks/${taskId(number)}/pr-merge`);
  expect(await merge(theo, 21)).toMatchObject({ http: 403 });
  // Being an owner is not enough: a branch behind its base still stops the merge.
  expect(await merge(mara, 38)).toMatchObject({
    http: 409,
    message: 'The branch is behind its base. Update it first.',
  });
  expect(await merge(mara, 21)).toMatchObject({ success: true });
  // Theo may not merge, but he may read the state, and it shows the merge that Mara made.
  expect(await theo(`GET tasks/${taskId(21)}/pr-status`)).toMatchObject({ has_pr: true, status: { merged: true } });
  expect(await theo(`GET tasks/${taskId(3)}/pr-status`)).toMatchObject({ has_pr: false });
});
