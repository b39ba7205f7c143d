import { useCallback } from 'react';
import { contractUsageSummary } from '#core/contracts/contractUsageSummary.ts';
import {
  type BilledProject,
  type BilledTask,
  type BilledTimer,
  resolveTimerContract,
} from '#core/contracts/resolveTimerContract.ts';
import { visibleUsage } from '#core/contracts/visibleUsage.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { hidesMoney } from '../presentation/hidesMoney.ts';
import { requestOverBudgetAck } from './requestOverBudgetAck.tsx';

export interface PlannedTime {
  /** When one is resumed. */
  readonly timer?: BilledTimer | null;
  readonly project?: BilledProject | null;
  readonly projectId?: Id | null;
  readonly task?: (BilledTask & { readonly project_id: string | null }) | null;
  readonly taskId?: Id | null;
}

/**
 * Ask the returned function before a timer starts or goes on: when the time would go to a contract over its limit,
 * the person decides. False: leave the timer alone.
 */
export function useOverBudgetGuard(): (planned: PlannedTime) => Promise<boolean> {
  // Read at the moment of the question, so that the many rows that can ask are not drawn again with every task.
  const { getItem } = useAppContext();
  return useCallback(
    async ({ timer, project: givenProject, projectId, task: givenTask, taskId }) => {
      const task = givenTask ?? getItem('tasks').find(({ id }) => sameId(id, taskId));
      const idOfProject = projectId || timer?.project_id || task?.project_id;
      const project = givenProject ?? getItem('projects').find(({ id }) => sameId(id, idOfProject));
      const contract = resolveTimerContract(timer, project, task);
      if (!contract) return true;
      const summary = contractUsageSummary(contract, getItem('contractUsage')[contract.id]);
      if (!summary?.over) return true;
      const audience = { userData: getItem('userData'), presentationMode: getItem('presentationMode') };
      const { label } = visibleUsage(summary, (kind) => hidesMoney(kind, audience));
      return requestOverBudgetAck({ contract, label });
    },
    [getItem],
  );
}
