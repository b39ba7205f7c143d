import { withoutStandIns } from '../records/record.ts';
import type { Task } from '../records/task.ts';
import type { Contents } from '../store/createContents.ts';
import { changeRow } from '../store/lists.ts';

/** Where the store has records of tasks. */
const LISTS = ['tasks', 'waitingTasks', 'finishedTasks', 'openTasks', 'todayTasks'] as const;

/** Brings newer fields into a task's record wherever it is held: in the lists in view, and where it is open. */
export function patchTask({ setItemFn, batch }: Contents, id: Task['id'], fields: Partial<Task>): void {
  batch(() => {
    for (const list of LISTS) setItemFn(list, (tasks) => changeRow(tasks, id, () => fields));
  });
}

/** The same for many tasks, in one pass over the lists. */
export function patchTasks({ setItemFn, batch }: Contents, fieldsOf: (task: Task) => Partial<Task> | undefined): void {
  const patch = <Row extends Task>(tasks: readonly Row[]) =>
    tasks.map((task) => {
      const fields = fieldsOf(task);
      return fields ? { ...task, ...withoutStandIns(fields), id: task.id } : task;
    });
  batch(() => {
    for (const list of LISTS) setItemFn(list, patch);
  });
}

/** The sub-tasks of tasks that were moved have gone along, without what belongs to their former project. */
export function moveSubtasksAlong(store: Contents, changed: ReadonlyMap<Task['id'], Partial<Task>>): void {
  if (![...changed.values()].some(({ project_id }) => project_id !== undefined)) return;
  patchTasks(store, ({ parent_task_id }) => {
    const { project_id } = changed.get(parent_task_id ?? '') ?? {};
    return project_id === undefined ? undefined : { project_id, project_contract_id: null, tags: [] };
  });
}
