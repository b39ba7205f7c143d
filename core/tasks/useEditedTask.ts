import { useMemo, useSyncExternalStore } from 'react';
import type { Task } from '../records/task.ts';
import { taskEdits } from './taskEdits.ts';

/** The task as it is to be shown: its record with the person's own edits that are still being saved. */
export function useEditedTask<Shown extends Pick<Task, 'id'>>(task: Shown): Shown;
export function useEditedTask<Shown extends Pick<Task, 'id'>>(task: Shown | undefined): Shown | undefined;
export function useEditedTask<Shown extends Pick<Task, 'id'>>(task: Shown | undefined): Shown | undefined {
  const edits = useSyncExternalStore(taskEdits.subscribe, () => taskEdits.on(task?.id ?? ''));
  return useMemo(() => (task && edits.length > 0 ? Object.assign({}, task, ...edits) : task), [task, edits]);
}

/** The same for a list that is sorted into groups by what its tasks are. Rows themselves use `useEditedTask`. */
export function useEditedTasks<Shown extends Pick<Task, 'id'>>(tasks: readonly Shown[]): readonly Shown[] {
  const version = useSyncExternalStore(taskEdits.subscribe, taskEdits.version);
  return useMemo(() => {
    const isEdited = ({ id }: Shown) => version > 0 && taskEdits.on(id).length > 0;
    if (!tasks.some(isEdited)) return tasks;
    return tasks.map((task) => (isEdited(task) ? (Object.assign({}, task, ...taskEdits.on(task.id)) as Shown) : task));
  }, [tasks, version]);
}
