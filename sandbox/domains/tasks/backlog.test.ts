import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Task } from '#core/records/task.ts';
import { testClock } from '../../clock.ts';
import { projectId } from '../../demoIds.ts';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
beforeEach(async () => void (server = await startSandbox({ clock: testClock('2026-03-02T10:00:00Z') })));
afterEach(() => server.close());

it('sorts a few tasks of a project and leaves all others where they stand, for everybody', async () => {
  const [mara, theo] = [await signIn(server, 1), await signIn(server, 4)];
  const query = { page_number: '1', sort: 'priority', direction: 'asc' };
  const shown = async (ask: typeof mara) => {
    const { tasks } = await ask<{ tasks: readonly Task[] }>(`GET load-projects/${projectId(1)}`, query);
    return tasks.filter((task) => !task.parent_task_id).map(({ id }) => id);
  };
  const before = await shown(mara);
  const [a, b, c] = [before[1]!, before[4]!, before[6]!];
  const sorted = { project_id: projectId(1), order: [c, a, b], priority_updates: [{ id: c, priority: 'low' }] };
  expect(await theo('POST tasks/backlog-reorder', sorted)).toMatchObject({ success: true });
  expect(await shown(mara)).toEqual(before.with(1, c).with(4, a).with(6, b));
  expect(server.records.tasks.find(({ id }) => id === c)).toMatchObject({ priority: 'low' });
});
