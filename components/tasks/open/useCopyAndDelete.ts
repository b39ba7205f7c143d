/*
 * Gives an open task its handlers for cloning and deleting. Both run their request through
 * `during`, which tells the view what is under way, and touch the lists in the store after the
 * answer has come. The copy is made from the form's data and the description as typed, whereas
 * deleting asks first, then clears away what was unsaved, takes the task off the list and closes
 * the view.
 */
import { useContext, useState } from 'react';
import { isStillThere } from '#core/api/isStillThere.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { sameId } from '#core/lib/sameId.ts';
import { serverNow } from '#core/lib/time.ts';
import type { Task } from '#core/records/task.ts';
import { deleteTask } from '#core/services/tasks.ts';
import { changeRow } from '#core/store/lists.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { createTaskOnce } from '#core/tasks/createTaskOnce.ts';
import { listNewTask } from '#core/tasks/listNewTask.ts';
import { patchTask } from '#core/tasks/patchTask.ts';
import { statusOfNewTask } from '#core/tasks/statusOfNewTask.ts';
import { confirmDelete } from '#ui/dialogs/confirmDelete.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastWithStep } from '#ui/toasts/toasts.ts';
import { endOfSeries } from '../details/endOfSeries.ts';
import { warnOfLogins } from '../files/warnOfLogins.ts';
import type { Busy, OpenTask, ShownFile } from './openTask.ts';
import { isStored } from './ownFiles.ts';
import { discardParts } from './saveTask.ts';
import type { TaskData } from './taskData.ts';
import { typedIn } from './typedTexts.ts';

interface Options {
  readonly id: Task['id'];
  /** Until everything of it is known, a copy would lack the rest. */
  readonly isLoaded: boolean;
  readonly taskData: TaskData;
  readonly assigned: readonly number[];
  readonly files: readonly ShownFile[];
  readonly subTasks: readonly Task[];
  readonly during: <Result>(word: Busy, work: () => Promise<Result>) => Promise<Result>;
  readonly onClose: () => void;
}

export function useCopyAndDelete({
  id,
  isLoaded,
  taskData,
  assigned,
  files,
  subTasks,
  during,
  onClose,
}: Options): Pick<OpenTask, 'handleCloneTask' | 'handleDeleteTask'> {
  const store = useContext(StoreContext)!;
  // Made once for the life of the view, so that repeated clicks go through the same creator.
  const [create] = useState(() => createTaskOnce());

  const copy = async () => {
    const { title, note, project_id, project_contract_id, due_date, estimate, fixed_price } = taskData;
    // `taskData` comes without the unsaved description, because `useTypedTexts` leaves it out, so
    // it is read here at the time of the click. One that was emptied is "" and not undefined, so
    // the copy gets it empty, too.
    const { detail = taskData.detail } = typedIn(id);
    const { worker_fixed_payout, priority, tags, external_task_url, owner } = taskData;
    // It is work still to be done: on a branch of its own, without an approved payout, and in no series.
    const { answer } = await create({
      id: makeUuid(),
      title: `Copy of ${title}`,
      ...{ detail, note, project_id, project_contract_id, due_date, estimate, fixed_price },
      ...{ worker_fixed_payout, priority, tags, external_task_url, owner },
      status: statusOfNewTask(store, project_id),
      users: assigned,
      attachments: files
        .filter(isStored)
        .map(({ name, filename, file_path, thumbnail, thumbnail_path, type, preview }) => ({
          name,
          file_path: filename || file_path,
          thumbnail_path: thumbnail || thumbnail_path,
          type,
          preview,
        })),
    });
    if (!answer.success) return toastFailure(answer, 'Failed to clone task. Please try again.');
    listNewTask(store, answer);
    // This one stays open, with the copy above it once that is opened.
    toastWithStep('Task cloned', 'Open', () => store.setItem('editTaskId', answer.task.id));
  };

  const remove = async () => {
    const answer = await deleteTask(id);
    // Returns before anything local is dropped: after a failure the unsaved parts and the listed
    // task are still there.
    if (isStillThere(answer)) return toastFailure(answer, "The task couldn't be deleted. Try again in a moment.");
    // Has to come before `onClose`, as the close guard of `useLeaveTask` would otherwise ask about
    // unsaved parts of a task that is gone.
    discardParts(id);
    // When the view goes, `useLeaveTask` saves what is left unless the record has `deleted_at`.
    patchTask(store, id, { deleted_at: serverNow() });
    store.setItemFn('tasks', (tasks) => {
      // Looked up in the list as it was, since `left` no longer has the task that names the
      // parent.
      const parentId = tasks.find((task) => sameId(task.id, id))?.parent_task_id;
      const left = tasks.filter((task) => !sameId(task.id, id));
      // The parent's mark says whether another subtask is left in the list: with two of them,
      // deleting the first leaves it true, deleting the second makes it false.
      return changeRow(left, parentId, () => ({
        child_task_id: left.some(({ parent_task_id }) => sameId(parent_task_id, parentId)),
      }));
    });
    onClose();
  };

  return {
    handleCloneTask() {
      if (isLoaded) void during('cloning', copy);
      else toastError('Still loading this task, so it was not cloned. Try again in a moment.');
    },
    handleDeleteTask: () =>
      void confirmDelete({
        title: 'Delete task?',
        message: `This task will be deleted for everyone${endOfSeries(taskData, subTasks)}. This can't be undone.`,
        warning: warnOfLogins(id),
        confirmLabel: 'Delete',
        onConfirm: () => during('deleting', remove),
      }),
  };
}
