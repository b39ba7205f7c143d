import { useContext } from 'react';
import type { Refusals } from '#core/api/changeMany.ts';
import type { Task, TaskUser } from '#core/records/task.ts';
import type { TaskForm } from '#core/records/taskForm.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { changeTasks } from '#core/tasks/changeTasks.ts';
import { hasPlans } from '#core/tasks/formerMarks.ts';
import { tellNextTask } from '../changes/useChangeTask.ts';
import { beginStep } from '../undo/beginStep.ts';

/** One field with its new value. */
type BulkChange = Partial<Pick<TaskForm, 'status' | 'priority' | 'owner' | 'project_contract_id'>>;

/**
 * Changes one field of many tasks, at once on the screen, and offers to undo that; `say` tells what "3 tasks" are now.
 * Resolves to those that stay as they were.
 */
export function useChangeTasks() {
  const store = useContext(StoreContext)!;
  return async (ids: readonly Task['id'][], change: BulkChange, say: (tasks: string) => string): Promise<Refusals> => {
    // A former owner who doesn't work on a task leaves it, with what they had planned.
    const isLeaving = (row: TaskUser) => change.owner !== undefined && row.role === 'owner' && hasPlans(row);
    const offerUndo = beginStep(store, ids, isLeaving);
    const changes = ids.map((id) => ({ id, ...change }));
    const { refusals, edits } = await changeTasks(store, changes, tellNextTask);
    offerUndo(refusals, say, { edits });
    return refusals;
  };
}
