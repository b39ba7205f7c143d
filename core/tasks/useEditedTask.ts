import type { Task } from '../records/task.ts';
import { useEdited, useEditedList } from '../store/useEdited.ts';
import { taskEdits } from './taskEdits.ts';

/** The task as it is to be shown: its record with the person's own edits that are still being saved. */
export const useEditedTask = <Shown extends Task | undefined>(task: Shown): Shown =>
  useEdited(taskEdits, task?.id ?? '', task);

/** The same for a list that is sorted into groups by what its tasks are. Rows themselves use `useEditedTask`. */
export const useEditedTasks = <Shown extends Task>(tasks: readonly Shown[]): readonly Shown[] =>
  useEditedList(taskEdits, tasks, idOf);

const idOf = ({ id }: Task) => id;
