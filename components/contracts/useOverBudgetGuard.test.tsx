/*
 * Checks when a timer may start: the guard runs against a store with one project, one task and one
 * monthly contract of 20 hours, while the question to the person is a mock. The first group has 21
 * hours used and must ask; the second must get its yes without a question.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { ContractUsage } from '#core/records/contract.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleContract } from '#testing/samples/contract.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { requestOverBudgetAck } from './requestOverBudgetAck.tsx';
import { type PlannedTime, useOverBudgetGuard } from './useOverBudgetGuard.ts';

vi.mock('./requestOverBudgetAck.tsx', () => ({ requestOverBudgetAck: vi.fn() }));
// The calls are forgotten before each test, so that the second group can prove that nothing was
// asked. The mock says no by default, so a true in that group can't come from it.
beforeEach(() => void vi.mocked(requestOverBudgetAck).mockReset().mockResolvedValue(false));

const contract = sampleContract({ id: 1, name: 'Care', period: 'monthly', budgeted_hours: 20, hours_this_month: 20 });
const project = sampleProject({ id: 'shop', active_contracts: [contract] });
const task = sampleTask({ id: 'a1', project_id: 'shop', project_contract_id: 1 });

function check(planned: PlannedTime, usage: ContractUsage = { hours_this_month: 21 }) {
  const state = { projects: [project], tasks: [task], contractUsage: { 1: usage } };
  return renderHookInApp(useOverBudgetGuard, { state }).result.current(planned);
}

test.each<[string, PlannedTime]>([
  ['started from a task id alone', { taskId: 'a1' }],
  ['started from a plan', { projectId: 'shop', taskId: 'a1' }],
  ['resumed', { timer: { contract_id: 1, project_id: 'shop' } }],
])('a timer %s on a contract over its limit needs a yes', async (_, planned) => {
  expect(await check(planned)).toBe(false);
  expect(requestOverBudgetAck).toHaveBeenCalledWith({ contract, label: 'Care · 21.0 of 20 hrs · this month' });
  vi.mocked(requestOverBudgetAck).mockResolvedValue(true);
  expect(await check(planned)).toBe(true);
});

// An empty usage is not undefined, so the default of 21 hours doesn't replace it, and the
// contract's own 20 of 20 is all that is given.
test.each<[string, PlannedTime, ContractUsage?]>([
  ['at the limit itself', { taskId: 'a1' }, {}],
  ['for an unknown task', { taskId: 'gone' }],
  ['where no contract applies', { projectId: 'shop' }],
])('nothing is asked %s', async (_, planned, usage) => {
  expect(await check(planned, usage)).toBe(true);
  expect(requestOverBudgetAck).not.toHaveBeenCalled();
});
