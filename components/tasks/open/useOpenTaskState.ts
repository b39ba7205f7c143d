import { useContext, useEffect, useMemo, useState } from 'react';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import { createTask, deleteTask, getSubtasks, type TaskChanges } from '#core/services/tasks.ts';
import { addMissing } from '#core/store/lists.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useEditedTask } from '#core/tasks/useEditedTask.ts';
import { confirmDelete } from '#ui/dialogs/confirmDelete.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { useChangeTask } from '../changes/useChangeTask.ts';
import { useAssignees } from '../people/useAssignees.ts';
import { useChangeStatus } from '../status/useChangeStatus.ts';
import type { Busy, OpenTask, ShownFile } from './openTask.ts';
import { saveTyped } from './saveTyped.ts';
import { type TaskData, toTaskData } from './taskData.ts';
import { isTypedField, keepTyped, removeTyped, type TypedField, useTypedFields } from './typedFields.ts';
import { useTaskRecord } from './useTaskRecord.ts';

export interface OpenTaskProps {
  readonly openTaskId: Task['id'];
  /** A record at hand, to show until the task is loaded. */
  readonly initialTask?: Task | undefined;
  readonly embedded?: boolean;
  readonly onClose: () => void;
}

type FileChange = (files: readonly ShownFile[]) => readonly ShownFile[];

const NONE: readonly never[] = [];
/** Typed, not chosen: a refusal leaves these as they are. */
const TEXTS: readonly string[] = [
  'title',
  'detail',
  'note',
  'estimate',
  'external_task_url',
  'branch',
  'fixed_price',
  'worker_fixed_payout',
] satisfies TypedField[];

/** The state of one open task. It belongs to that task alone: another one needs a state of its own. */
export function useOpenTaskState({ openTaskId: id, initialTask, embedded = false, onClose }: OpenTaskProps): OpenTask {
  const store = useContext(StoreContext)!;
  const change = useChangeTask();
  const changeStatus = useChangeStatus({ isOpen: true });
  const { saved, shown, details, overview, failure, isLoading, reload } = useTaskRecord(id, initialTask);
  const edited = useEditedTask(shown);
  const typed = useTypedFields(id);
  const stored = useMemo(() => toTaskData(edited ?? { id }), [edited, id]);
  const taskData = useMemo<TaskData>(() => ({ ...stored, ...typed }), [stored, typed]);
  const { assigned, toggle } = useAssignees(id);
  const [busy, setBusy] = useState<Busy>('');
  const [ownFiles, setOwnFiles] = useState<FileChange>(() => (list: readonly ShownFile[]) => list);
  const files = useMemo(() => ownFiles(shown?.files ?? NONE), [ownFiles, shown?.files]);

  const [subTasks, setSubTasks] = useState<readonly Task[]>();
  const hasSubTasks = saved?.child_task_id === true;
  useEffect(() => {
    if (!hasSubTasks) return undefined;
    let isOpen = true;
    void getSubtasks(id).then((answer) => {
      if (!isOpen) return;
      if (!answer.success) console.error('Error fetching subtasks:', answer.message);
      setSubTasks(answer.success ? answer.subtasks.toSorted((a, b) => b.created_at.localeCompare(a.created_at)) : NONE);
    });
    return () => void (isOpen = false);
  }, [id, hasSubTasks]);

  const isStillLoading = (text: string) => {
    if (!saved) toastError(text);
    return !saved;
  };
  const during = async <Result>(word: Busy, work: () => Promise<Result>) => {
    setBusy(word);
    try {
      return await work();
    } finally {
      setBusy('');
    }
  };
  const choose = (changes: Omit<TaskChanges, 'id'>) =>
    during('updating', async () => (await change(id, changes)).success);

  return {
    openTaskId: id,
    taskData,
    setTaskData(changes) {
      for (const [field, value] of Object.entries(changes)) {
        if (isTypedField(field)) keepTyped(id, field, value as TaskData[typeof field], stored[field]);
      }
    },
    saved,
    details,
    project: overview?.project ?? {},
    projectUsersForTask: overview?.project_users ?? NONE,
    projectTags: details?.tags ?? NONE,
    projectContracts: NONE,
    assigned,
    files,
    setFiles: (next) => setOwnFiles((before: FileChange) => (list: readonly ShownFile[]) => next(before(list))),
    subTasks: subTasks ?? NONE,
    setSubTasks: (next) => setSubTasks((now) => next(now ?? NONE)),
    subTaskLoading: hasSubTasks && !subTasks,
    statusHistory: details?.status_history ?? NONE,
    isLoading,
    failure,
    reload,
    conflict: undefined,
    loading: busy,
    setLoading: setBusy,
    embedded,

    async handleAutoUpdateTask(field, value) {
      if (isStillLoading('Still loading this task, so nothing was changed. Try again in a moment.')) return false;
      if (!TEXTS.includes(field)) {
        if (isTypedField(field)) removeTyped(id, field);
        return choose({ [field]: value });
      }
      keepTyped(id, field as 'title', String(value ?? ''), stored[field as 'title']);
      return during('updating', () => saveTyped(store, id, [field as TypedField]));
    },
    async handleAutoUpdateTags(tags) {
      if (isStillLoading('Still loading this task, so the tags were not changed. Try again in a moment.')) return false;
      return choose({ tags });
    },
    async handleChangeStatus(status) {
      if (isStillLoading('Still loading this task, so nothing was changed. Try again in a moment.')) return false;
      return during('updating', () => changeStatus(id, status));
    },
    toggleAssigned: toggle,
    removeAssigned: (person) => void (assigned.includes(person) && toggle(person)),
    onAddNewUser: (person) => void (assigned.includes(person) || toggle(person)),

    async handleSaveTask() {
      if (isStillLoading('Still loading this task — nothing was saved. Try again in a moment.')) return false;
      return during('updating', () => saveTyped(store, id));
    },
    handleCloneTask: () =>
      void during('cloning', async () => {
        const { id: _, owner_data: __, worker_payout_approved: ___, ...copy } = taskData;
        const answer = await createTask({
          task: { ...copy, id: makeUuid(), title: `Copy of ${taskData.title}`, users: assigned } as never,
        });
        if (!answer.success) return toastFailure(answer, 'Failed to clone task. Please try again.');
        store.setItemFn('tasks', (tasks) => addMissing(tasks, [answer.task], false));
        return store.setItemFn('taskUsers', (rows) => addMissing(rows, answer.task_users));
      }),
    handleDeleteTask: () =>
      void confirmDelete({
        title: 'Delete task?',
        message: "This task will be deleted for everyone. This can't be undone.",
        confirmLabel: 'Delete',
        onConfirm: () =>
          during('deleting', async () => {
            const answer = await deleteTask(id);
            if (!answer.success) return toastFailure(answer, "The task couldn't be deleted. Try again in a moment.");
            store.setItemFn('tasks', (tasks) => tasks.filter((task) => !sameId(task.id, id)));
            return onClose();
          }),
      }),
    handleClose() {
      if (saved) void saveTyped(store, id);
      onClose();
    },
    goToParentTask: saved?.parent_task_id
      ? () => store.setItem('editTaskId', saved.parent_task_id ?? undefined)
      : undefined,
  };
}
