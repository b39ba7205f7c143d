/*
 * Gathers the data and handlers of an open task into the one object that its view works with. The
 * record passes through `useEditedTask`, and the typed texts are laid over it to give `taskData`,
 * while `stored` stays free of them for comparison. A text is kept by `typeText` as it is typed
 * and goes out later through `saveTask`; any other field goes to `change` at once. Handlers that
 * run through `update` are refused until the task is loaded and once it is deleted, and closing
 * normally passes `leave`, which may ask first.
 */
import { useContext, useMemo, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import type { TaskChanges } from '#core/services/tasks.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { useEditedTask } from '#core/tasks/useEditedTask.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { useChangeTags } from '../changes/useChangeTags.ts';
import { useChangeTask } from '../changes/useChangeTask.ts';
import { useTaskContracts } from '../details/useTaskContracts.ts';
import { useAssignees } from '../people/useAssignees.ts';
import { useChangeStatus } from '../status/useChangeStatus.ts';
import { useOpenSubtasks } from '../subtasks/useOpenSubtasks.ts';
import { type Busy, type OpenTask, TASK_DELETED } from './openTask.ts';
import { saveTask } from './saveTask.ts';
import { type TaskData, toTaskData } from './taskData.ts';
import { isTextField, type TextField, typeText, useTypedTexts } from './typedTexts.ts';
import { useCopyAndDelete } from './useCopyAndDelete.ts';
import { useLeaveTask } from './useLeaveTask.ts';
import { useShownFiles } from './useShownFiles.ts';
import { useTaskConflicts } from './useTaskConflicts.ts';
import { useTaskRecord } from './useTaskRecord.ts';

export interface OpenTaskProps {
  readonly openTaskId: Task['id'];
  /** A record at hand, to show until the task is loaded. */
  readonly initialTask?: Task | undefined;
  /** It is a view of the stack of views, not the task under `editTaskId`. */
  readonly embedded?: boolean;
  readonly onClose: () => void;
}

/**
 * One shared list, so that a value which falls back to it stays the same object from one render to
 * the next.
 */
const NONE: readonly never[] = [];
const STILL_LOADING = 'Still loading this task, so nothing was changed. Try again in a moment.';

/** The state of one open task. It belongs to that task alone: another one needs a state of its own. */
export function useOpenTaskState({ openTaskId: id, initialTask, embedded = false, onClose }: OpenTaskProps): OpenTask {
  const store = useContext(StoreContext)!;
  const change = useChangeTask();
  const changeTags = useChangeTags();
  const changeStatus = useChangeStatus({ isOpen: true });
  const { saved, shown, details, overview, failure, isLoading, reload } = useTaskRecord(id, initialTask);
  const { assigned, add, remove } = useAssignees(id);
  const [busy, setBusy] = useState<Busy>('');
  /** The person has deleted it, and the view closes. */
  const [isRemoved, setIsRemoved] = useState(false);
  // The person's own deletion must not be shown as a colleague's. `remove` sets `deleted_at` while
  // `busy` is "deleting"; `isRemoved` covers the time after `during` has reset `busy` until the
  // view is gone.
  const isDeleted = Boolean(saved?.deleted_at) && busy !== 'deleting' && !isRemoved;

  const stored = useMemo(() => toTaskData(shown ?? { id }), [shown, id]);
  const edited = useEditedTask(shown);
  const typed = useTypedTexts(id);
  // The typed texts come last and so win: with "Plan" stored and "Plan B" typed, the title here is
  // "Plan B", while `stored.title` remains "Plan". The description here is still the record's, as
  // `useTypedTexts` omits it.
  const taskData = useMemo<TaskData>(() => ({ ...toTaskData(edited ?? { id }), ...typed }), [edited, id, typed]);
  const companyUsers = useSelect('company_users', (users) => users);

  // `busy` is reset even when `work` throws, and the error still reaches the caller.
  const during = async <Result>(word: Busy, work: () => Promise<Result>) => {
    setBusy(word);
    try {
      return await work();
    } finally {
      setBusy('');
    }
  };
  /** Changes the task, once it is loaded. */
  const update = async (work: () => Promise<boolean>, stillLoading = STILL_LOADING) => {
    if (saved && !isDeleted) return during('updating', work);
    toastError(saved ? TASK_DELETED : stillLoading);
    return false;
  };
  // Compared with `stored` and not with `taskData`, which already contains the typed text and
  // would match itself.
  const type = (field: TextField, value: unknown) => typeText(id, field, String(value ?? ''), stored[field]);
  // Doesn't wait for the loaded record as `update` does, since `setTaskData` calls it directly; a
  // deleted task is refused here as well.
  const choose = async (changes: Omit<TaskChanges, 'id'>) => {
    if (isDeleted) {
      toastError(TASK_DELETED);
      return false;
    }
    // A task holds its owner twice, as an id and as the person's data, so the data goes along when
    // the id is found among the company's users. Clearing the owner adds nothing.
    const owner = changes.owner && companyUsers.find((user) => sameId(user.id, changes.owner));
    return (await change(id, changes, owner ? { owner_data: owner } : {})).success;
  };

  const leave = useLeaveTask(id, saved, embedded);
  const projectTags = details?.tags ?? NONE;
  const files = useShownFiles(id, shown);
  const subtasks = useOpenSubtasks(id, saved);

  return {
    openTaskId: id,
    taskData,
    // Each field goes its own way: of a title and a priority given together, the title is merely
    // kept, while the priority is changed at once and without waiting for the result.
    setTaskData(changes) {
      for (const [field, value] of Object.entries(changes)) {
        if (isTextField(field)) type(field, value);
        else void choose({ [field]: value });
      }
    },
    saved,
    details,
    isDeleted,
    project: overview?.project ?? {},
    projectUsersForTask: overview?.project_users ?? NONE,
    projectTags,
    projectContracts: useTaskContracts(taskData.project_id),
    assigned,
    ...files,
    setFiles: isDeleted ? () => toastError(TASK_DELETED) : files.setFiles,
    ...subtasks,
    statusHistory: useMemo(() => withPresent(details?.status_history ?? NONE, edited), [details, edited]),
    isLoading,
    failure,
    reload,
    conflicts: useTaskConflicts(id, saved),
    loading: busy,
    setLoading: setBusy,
    embedded,

    handleAutoUpdateTask: async (field, value) => {
      if (isDeleted && isTextField(field)) return false; // whoever leaves the field has read why
      return update(async () => {
        if (!isTextField(field)) return choose({ [field]: value });
        // Has to come first: `saveTask` is told which field to save but not its value.
        type(field, value);
        return saveTask(store, id, [field]);
      });
    },
    handleAutoUpdateTags: (tagIds) =>
      update(() => {
        const tags = edited?.tags ?? NONE;
        // A colleague may have made one since the task was opened.
        const newer = tags.filter((tag) => !projectTags.some((known) => known.id === tag.id));
        // The order is that of the project's tags, followed by the task's newer ones, and an id
        // found in neither is dropped. With project tags 1 and 2, a task that has 2 and 5, and 5
        // and 1 picked, the result is 1, 5.
        const chosen = [...projectTags, ...newer].filter((tag) => tagIds.includes(tag.id));
        return changeTags({ id, tags }, chosen);
      }, 'Still loading this task, so the tags were not changed. Try again in a moment.'),
    handleChangeStatus: (status) => update(() => changeStatus(id, status)),
    removeAssigned: remove,
    onAddNewUser: (person) => add(person),

    handleSaveTask: () =>
      update(() => saveTask(store, id), 'Still loading this task — nothing was saved. Try again in a moment.'),
    ...useCopyAndDelete({
      ...{ id, isLoaded: saved !== undefined, taskData, assigned, during },
      // Set before closing, while `busy` is still "deleting", so there is no moment at which the
      // task appears deleted by somebody else.
      onClose() {
        setIsRemoved(true);
        onClose();
      },
      files: files.files,
      subTasks: subtasks.subTasks,
    }),
    // After a failed load the view closes directly, without the question that `leave` may ask.
    handleClose: () => (failure ? onClose() : leave(onClose)),
    goToParentTask: saved?.parent_task_id
      ? () => store.setItem('editTaskId', saved.parent_task_id ?? undefined)
      : undefined,
  };
}

type StatusHistory = OpenTask['statusHistory'];

/** The history as it was loaded, and the status that the task has by now. */
function withPresent(history: StatusHistory, task: Task | undefined): StatusHistory {
  // Nothing is added when the time of the change is unknown or the history already ends with this
  // status. If it ends with "open" and the task is now "done", one entry for "done" is appended to
  // a new list, and the loaded one stays as it is.
  if (!task?.changed_status_at || history.at(-1)?.to_status === task.status) return history;
  return [...history, { to_status: task.status, changed_at: task.changed_status_at }];
}
