import { renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Contract, ContractUsage } from '#core/records/contract.ts';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { createAppStore } from '#core/store/createAppStore.ts';
import { StoreProvider } from '#core/store/StoreProvider.tsx';
import { requestOverBudgetAck } from './requestOverBudgetAck.tsx';
import { type PlannedTime, useOverBudgetGuard } from './useOverBudgetGuard.ts';

vi.mock('./requestOverBudgetAck.tsx', () => ({ requestOverBudgetAck: vi.fn() }));
beforeEach(() => void vi.mocked(requestOverBudgetAck).mockReset().mockResolvedValue(false));

const contract = { id: 1, name: 'Care', period: 'monthly', budgeted_hours: 20, hours_this_month: 20 } as Contract;
const project = { id: 'shop', client_id: null, active_contracts: [contract] } as unknown as Project;
const task = { id: 'a1', project_id: 'shop', project_contract_id: 1 } as Task;

function check(planned: PlannedTime, usage: ContractUsage = { hours_this_month: 21 }) {
  const store = createAppStore({ projects: [project], tasks: [task], contractUsage: { 1: usage } });
  const wrapper = ({ children }: { readonly children: ReactNode }) => (
    <StoreProvider store={store}>{children}</StoreProvider>
  );
  return renderHook(useOverBudgetGuard, { wrapper }).result.current(planned);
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

test.each<[string, PlannedTime, ContractUsage?]>([
  ['at the limit itself', { taskId: 'a1' }, {}],
  ['for an unknown task', { taskId: 'gone' }],
  ['where no contract applies', { projectId: 'shop' }],
])('nothing is asked %s', async (_, planned, usage) => {
  expect(await check(planned, usage)).toBe(true);
  expect(requestOverBudgetAck).not.toHaveBeenCalled();
});
