/*
 * Checks that calls with nothing to ask for, or with no id to change, are settled without a
 * request. A mock stands in for the global fetch, so a case can check both the result and that
 * nothing was sent.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { ServiceResult } from '../records/result.ts';
import { setSupportTaskStatus } from './supportTickets.ts';
import { getActiveBlockers } from './taskBlockers.ts';
import { getTasksSummary, updateTask } from './tasks.ts';

const server = vi.fn<typeof fetch>();
// mockReset returns the mock itself, so this clears the calls of the case before and installs the
// mock in one go.
beforeEach(() => vi.stubGlobal('fetch', server.mockReset()));

test.each<[asked: string, ask: () => Promise<ServiceResult<object>>, answer: object]>([
  ['the titles of no tasks', () => getTasksSummary([]), { success: true, tasks: [] }],
  ['the titles of missing tasks', () => getTasksSummary(undefined), { success: true, tasks: [] }],
  ['the blockers of no tasks', () => getActiveBlockers([]), { success: true, blockers: [] }],
  ['the blockers of missing tasks', () => getActiveBlockers(null), { success: true, blockers: [] }],
])('%s are known without asking the server', async (_asked, ask, answer) => {
  expect(await ask()).toEqual(answer);
  expect(server).not.toHaveBeenCalled();
});

// Both cases expect the message of updateTask, so a ticket's change must reach the same guard;
// undefined and '' are both falsy ids.
test.each([
  ['a task', () => updateTask({ id: undefined, status: 'open' })],
  ['a ticket', () => setSupportTaskStatus('', 'closed')],
])('a change of %s without an id fails and is noted', async (_what, change) => {
  const noted = vi.spyOn(console, 'error').mockReturnValue();
  expect(await change()).toEqual({ success: false, error: 'Missing task id' });
  expect(noted).toHaveBeenCalledWith('updateTask called without id', expect.objectContaining({}));
  expect(server).not.toHaveBeenCalled();
});
