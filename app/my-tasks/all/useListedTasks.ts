import { useMemo } from 'react';
import type { Project } from '#core/records/project.ts';
import type { ListedTask } from '#core/store/state.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useEditedTasks } from '#core/tasks/useEditedTask.ts';
import { isReadyToWork, type TaskLimits } from './taskLimits.ts';

/** The tasks of the first level that the person wants to see. Those being changed here are taken as they will be. */
export function useListedTasks(
  tasks: readonly ListedTask[],
  projectIds: readonly Project['id'][],
  limits: TaskLimits,
): readonly ListedTask[] {
  const edited = useEditedTasks(tasks);
  const blockers = useSelect('taskBlockers', (all) => (limits.isReadyToWork ? all : undefined));
  const statuses = useSelect('statusLists', (rows) => rows);
  return useMemo(
    () =>
      edited.filter(
        (task) =>
          !task.parent_task_id &&
          (projectIds.length === 0 || projectIds.includes(task.project_id ?? '')) &&
          (!blockers || isReadyToWork(task, blockers, statuses)) &&
          (!limits.needsDirection || task.needs_direction),
      ),
    [edited, projectIds, blockers, statuses, limits.needsDirection],
  );
}
