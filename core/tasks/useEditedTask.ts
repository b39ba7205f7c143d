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
