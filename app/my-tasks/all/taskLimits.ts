import { isDoneStatus } from '#core/lib/statuses.ts';
import type { StatusRow, Task } from '#core/records/task.ts';
import type { AppState } from '#core/store/state.ts';

/** What the list leaves out of the tasks that are loaded. */
export interface TaskLimits {
  readonly isReadyToWork: boolean;
  readonly needsDirection: boolean;
}

export const NO_LIMITS: TaskLimits = { isReadyToWork: false, needsDirection: false };

/** Whether a task can be picked up now. */
export function isReadyToWork(task: Task, blockers: AppState['taskBlockers'], statuses: readonly StatusRow[]): boolean {
  const isHeldUp = task.status === 'hold' || task.is_on_hold || task.needs_direction || task.id in blockers;
  return !isHeldUp && !isDoneStatus(task.status, statuses);
}
