import { useContext } from 'react';
import type { Task } from '#core/records/task.ts';
import type { TaskForm } from '#core/records/taskForm.ts';
import { updateMultipleTasks } from '#core/services/tasks.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { announceStatus } from '#core/tasks/announceStatus.ts';
import { changeMany, type Refusals } from '#core/tasks/changeMany.ts';
import { changeTask, confirmedFields, statusMark } from '#core/tasks/changeTask.ts';
import { patchTasks } from '#core/tasks/patchTask.ts';
import { taskEdits } from '#core/tasks/taskEdits.ts';
import { tellNextTask } from '../changes/useChangeTask.ts';

/** One field with its new value. */
type BulkChange = Partial<Pick<TaskForm, 'status' | 'priority' | 'owner' | 'project_contract_id'>>;

/** Changes one field of many tasks, at once on the screen. Resolves to those that stay as they were. */
export function useChangeTasks() {
  const store = useContext(StoreContext)!;
  return async (ids: readonly Task['id'][], change: BulkChange): Promise<Refusals> => {
    const edit = { ...change, ...(change.status && statusMark(store, change.status)) };
    const removeEdit = taskEdits.addEditToMany(ids, edit);
    const alone = async (id: Task['id']) => {
      const answer = await changeTask(store, { id, ...change });
      if (answer.success) tellNextTask(answer);
      return answer;
    };
    const together = async (part: readonly Task['id'][]) => {
      const answer = await updateMultipleTasks(part.map((id) => ({ id, ...change })));
      if (!answer.success) return answer;
      const changed = new Map(answer.tasks.map((task) => [task.id, { ...edit, ...confirmedFields(change, task) }]));
      patchTasks(store, ({ id }) => changed.get(id));
      taskEdits.noteTaken(part, (task) => ({ ...task, ...changed.get(task.id) }));
      if (change.status) announceStatus([...changed.keys()], change.status);
      return { success: true, changed } as const;
    };
    try {
      // The next task of a series comes only with the answer about a single one.
      const inSeries = change.status ? tasksInSeries(store) : new Set();
      const refusals = await changeMany(
        ids.filter((id) => !inSeries.has(id)),
        { together, alone },
      );
      const ofSeries = await changeMany(
        ids.filter((id) => inSeries.has(id)),
        { alone },
      );
      return new Map([...refusals, ...ofSeries]);
    } finally {
      removeEdit();
    }
  };
}

const tasksInSeries = (store: AppStore) =>
  new Set(
    store
      .now()
      .tasks.filter((task) => task.recurrence_active)
      .map(({ id }) => id),
  );
