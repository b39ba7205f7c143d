import { afterEach, beforeEach, expect, it } from 'vitest';
import { testClock } from '../../clock.ts';
import { taskId } from '../../demoIds.ts';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
beforeEach(async () => void (server = await startSandbox({ clock: testClock('2026-03-02T10:00:00Z') })));
afterEach(() => server.close());

it('lets a task come again, and keeps the history of its series', async () => {
  const mara = await signIn(server, 1);
  const path = `tasks/${taskId(1)}/recurrence`;
  const weekly = { recurrence_type: 'fixed_schedule', recurrence_schedule: 'day_of_week', recurrence_unit: null };
  expect(await mara(`PUT ${path}`, { ...weekly, recurrence_interval: 7 })).toMatchObject({ http: 422 });
  expect(await mara(`PUT ${path}`, { ...weekly, recurrence_interval: '5' })).toMatchObject({
    task: { recurrence_group_id: expect.any(String) },
  });
  const done = await mara(`PUT tasks/${taskId(1)}`, { status: 'completed' });
  expect(done).toMatchObject({ recurring_next_task: { due_date: '2026-03-06 00:00:00' } });
  expect(await mara(`GET ${path}-history`)).toMatchObject({
    history: [
      { status: 'open', recurrence_active: true },
      { id: taskId(1), status: 'completed', recurrence_active: false },
    ],
  });
});

it('merges a pull request for owners, unless the code host refuses', async () => {
  const [mara, theo] = [await signIn(server, 1), await signIn(server, 4)];
  const merge = (ask: typeof mara, number: number) => ask(`POST tasks/${taskId(number)}/pr-merge`);
  expect(await merge(theo, 21)).toMatchObject({ http: 403 });
  expect(await merge(mara, 38)).toMatchObject({
    http: 409,
    message: 'The branch is behind its base. Update it first.',
  });
  expect(await merge(mara, 21)).toMatchObject({ success: true });
  expect(await theo(`GET tasks/${taskId(21)}/pr-status`)).toMatchObject({ has_pr: true, status: { merged: true } });
  expect(await theo(`GET tasks/${taskId(3)}/pr-status`)).toMatchObject({ has_pr: false });
});
