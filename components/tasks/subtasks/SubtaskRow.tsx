/*
 * Shows one sub-task with its title, due day and commitment button, and a delete button for those
 * who may use it. A sub-task can stand in two lists, the store's and the one its parent's view
 * holds, so a change made here has to reach both. A new day is copied over from the server's
 * answer, and a deletion goes through a confirmation before the row leaves both lists.
 */
import { Trash2 } from 'lucide-react';
import { useContext } from 'react';
import { isStillThere } from '#core/api/isStillThere.ts';
import { serverNow } from '#core/lib/time.ts';
import type { Task } from '#core/records/task.ts';
import { deleteTask } from '#core/services/tasks.ts';
import { changeRow } from '#core/store/lists.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { patchTask } from '#core/tasks/patchTask.ts';
import { useEditedTask } from '#core/tasks/useEditedTask.ts';
import { useConfirmDelete } from '#ui/dialogs/useConfirmDelete.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { useProject } from '../../projects/useProject.ts';
import { useChangeTask } from '../changes/useChangeTask.ts';
import { CommitmentButton } from '../controls/CommitmentButton.tsx';
import { endOfSeries } from '../details/endOfSeries.ts';
import { warnOfLogins } from '../files/warnOfLogins.ts';
import { useTaskRights } from '../people/useTaskRights.ts';
import { SubtaskDueDate } from './SubtaskDueDate.tsx';

interface SubtaskRowProps {
  readonly task: Task;
  /**
   * Needed on deletion, when the parent's own record may have to change too.
   */
  readonly parentId: Task['id'];
  /** Its parent has no other. */
  readonly isOnly: boolean;
  /**
   * Takes a function of the list instead of a new list, so that a change made after waiting for
   * the server can start from the rows as they are then.
   */
  readonly setSubTasks: (change: (tasks: readonly Task[]) => readonly Task[]) => void;
  readonly onDeleted: () => void;
}

export function SubtaskRow({ task, parentId, isOnly, setSubTasks, onDeleted }: SubtaskRowProps) {
  const store = useContext(StoreContext)!;
  const changeTask = useChangeTask();
  const ask = useConfirmDelete();
  const { mayDelete } = useTaskRights();
  // The title and day on screen come from here and not from the prop. For the same reason the
  // commitment button gets the task with this title put over its own.
  const { id, title, due_date } = useEditedTask(task);
  const project = useProject(task.project_id);

  // The day is taken from the answer, not from the argument, so the list holds what the server
  // stored. After a failure the list stays as it was.
  const setDueDate = async (day: string | null) => {
    const answer = await changeTask(id, { due_date: day });
    if (answer.success) setSubTasks((tasks) => changeRow(tasks, id, () => ({ due_date: answer.task.due_date })));
  };
  // Runs once the user has confirmed.
  const remove = async () => {
    const answer = await deleteTask(id);
    // The question is whether the task still exists, not whether the call succeeded. Only if it
    // does is the row kept and the failure shown.
    if (isStillThere(answer)) return toastFailure(answer, 'Failed to delete subtask');
    // One batch covers the mark of deletion, the removal and the parent's flag. The task is marked
    // while it is still in the store's list. With isOnly true the parent gets child_task_id false,
    // as it has no sub-task left; otherwise the flag is true.
    store.batch(() => {
      patchTask(store, id, { deleted_at: serverNow() });
      store.setItemFn('tasks', (tasks) => tasks.filter((other) => other.id !== id));
      patchTask(store, parentId, { child_task_id: !isOnly });
      setSubTasks((tasks) => tasks.filter((other) => other.id !== id));
    });
    // The button that was pressed has gone with its row, so the caller can now give the focus a
    // new place.
    onDeleted();
  };

  return (
    <li className="flex min-h-10 items-center gap-2 pointer-coarse:min-h-12">
      <button
        type="button"
        className="min-w-0 flex-1 truncate text-left hover:text-primary-ink"
        title={title}
        onClick={() => store.setItem('editTaskId', id)}
      >
        {title}
      </button>
      <SubtaskDueDate due={due_date} title={title} onChange={(day) => void setDueDate(day)} />
      <CommitmentButton task={{ ...task, title }} project={project} />
      {mayDelete(task) && (
        <IconButton
          Icon={Trash2}
          label="Delete subtask"
          subject={title}
          onClick={() =>
            ask({
              title: 'Delete subtask?',
              message: `“${title}” will be deleted for everyone${endOfSeries(task)}. This can't be undone.`,
              warning: warnOfLogins(id),
              onConfirm: remove,
            })
          }
        />
      )}
    </li>
  );
}
