import { useMemo } from 'react';
import {
  commitmentIdOf,
  commitmentItem,
  findById,
  leadItem,
  type PlanItem,
  taskItem,
} from '#core/planning/resolvePlanItem.ts';
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useEditedTask } from '#core/tasks/useEditedTask.ts';

/**
 * What an entry of the plan stands for, with what the person is changing of it. A card is drawn again when that changes, not
 * when its list does. `more` are tasks that the page in view doesn't list; keep the same list while nothing changes.
 */
export function usePlanItem(entryId: string, elsewhere?: Task): PlanItem | undefined {
  const commitmentId = commitmentIdOf(entryId);
  const listed = useSelect('tasks', (tasks) => findById(tasks, entryId));
  const task = useEditedTask(listed ?? elsewhere);
  const commitment = useSelect('openCommitments', (commitments) =>
    commitmentId === undefined ? undefined : findById(commitments ?? [], commitmentId),
  );
  const lead = useSelect('planner', (planner) => findById(planner?.leads ?? [], entryId));
  return useMemo(() => taskItem(task) ?? commitmentItem(commitment) ?? leadItem(lead), [task, commitment, lead]);
}
