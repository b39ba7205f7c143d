import { useContext } from 'react';
import type { Project } from '#core/records/project.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { Task } from '#core/records/task.ts';
import { updateMultipleTasks } from '#core/services/tasks.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { changeMany, type Refusals } from '#core/tasks/changeMany.ts';
import { changeTask, confirmedFields } from '#core/tasks/changeTask.ts';
import { layOverTasks } from '#core/tasks/layOverTask.ts';
import { findLeader } from './findLeader.ts';

type TaskId = Task['id'];

const FOLLOWS: ServiceFailure = {
  success: false,
  message: "Subtasks move with their parent. Change the parent task's project instead.",
};

/**
 * Moves many tasks to another project, their sub-tasks along with them; `leavesList`: the list in view is that of one
 * project. Resolves to those that stay as they were.
 */
export function useMoveTasks(leavesList: boolean) {
  const store = useContext(StoreContext)!;

  return async (ids: readonly TaskId[], project_id: Project['id']): Promise<Refusals> => {
    const rows = new Map(store.now().tasks.map((task) => [task.id, task]));
    const selected = new Set(ids);
    const leaders = new Map(ids.map((id) => [id, findLeader(id, rows, selected)]));

    const settle = (moved: ReadonlyMap<TaskId, Partial<Task>>) => {
      const isPart = (task: Task) => moved.has(task.parent_task_id ?? '');
      const ofPart = { project_id, project_contract_id: null, tags: [] };
      store.batch(() => {
        layOverTasks(store, (task) => moved.get(task.id) ?? (isPart(task) ? ofPart : undefined));
        if (leavesList)
          store.setItemFn('tasks', (tasks) => tasks.filter((task) => !moved.has(task.id) && !isPart(task)));
      });
    };
    const refusals = await changeMany(
      ids.filter((id) => leaders.get(id) === id),
      {
        async together(part) {
          const answer = await updateMultipleTasks(part.map((id) => ({ id, project_id })));
          if (!answer.success) return answer;
          const changed = new Map(answer.tasks.map((task) => [task.id, confirmedFields({ project_id }, task)]));
          settle(changed);
          return { success: true, changed };
        },
        async alone(id) {
          const answer = await changeTask(store, { id, project_id });
          if (answer.success) settle(new Map([[id, {}]]));
          return answer;
        },
      },
    );
    const staying = new Map(refusals);
    for (const [id, leader] of leaders)
      if (leader === undefined || refusals.has(leader)) staying.set(id, refusals.get(id) ?? FOLLOWS);
    return staying;
  };
}
