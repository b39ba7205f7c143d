import { changeMany, type Refusals } from '../api/changeMany.ts';
import type { Task } from '../records/task.ts';
import { type ChangedTask, type TaskChanges, updateMultipleTasks } from '../services/tasks.ts';
import type { AppStore } from '../store/createAppStore.ts';
import { announceStatus } from './announceStatus.ts';
import { changeTask, confirmedFields, editOf, withEndedApproval } from './changeTask.ts';
import { findKnownTask } from './findKnownTask.ts';
import { notifyOfEndedApprovals } from './notifyOfEndedApprovals.ts';
import { moveSubtasksAlong, patchTasks } from './patchTask.ts';
import { type TaskEdit, taskEdits } from './taskEdits.ts';

type TaskId = Task['id'];

/** A finished one, too: once it is open again, the next one may go. */
const isOfSeries = (task: Task | undefined) => task?.recurrence_active || task?.recurrence_type;

interface ChangedTasks {
  /** Those that stay as they were. */
  readonly refusals: Refusals;
  /** What the others hold now. */
  readonly edits: ReadonlyMap<TaskId, TaskEdit>;
}

/**
 * Changes fields of many tasks, of each its own, at once on the screen. `onAnswer` gets the answers about single ones: the
 * next task of a series comes and goes only with them.
 */
export async function changeTasks(
  store: AppStore,
  asked: readonly (TaskChanges & Pick<Task, 'id'>)[],
  onAnswer?: (answer: ChangedTask) => void,
): Promise<ChangedTasks> {
  const known = new Map(asked.map(({ id }) => [id, findKnownTask(store, id)]));
  const changes = new Map(asked.map((change) => [change.id, withEndedApproval(store, change)]));
  const edits = new Map([...changes].map(([id, change]) => [id, editOf(store, change)]));

  const alone = async (id: TaskId) => {
    const answer = await changeTask(store, changes.get(id)!);
    if (answer.success) onAnswer?.(answer);
    return answer;
  };
  const together = async (ids: readonly TaskId[]) => {
    const answer = await updateMultipleTasks(ids.map((id) => changes.get(id)!));
    if (!answer.success) return answer;
    const changed = new Map(
      answer.tasks.flatMap((task) => {
        const change = changes.get(task.id); // none for a sub-task that came along
        return change ? [[task.id, { ...edits.get(task.id), ...confirmedFields(change, task) }] as const] : [];
      }),
    );
    store.batch(() => {
      patchTasks(store, ({ id }) => changed.get(id));
      moveSubtasksAlong(store, changed);
    });
    taskEdits.noteTaken(ids, (task) => ({ ...task, ...changed.get(task.id) }));
    const moved = ids.flatMap((id) => {
      const { status } = changes.get(id)!;
      return status && changed.has(id) ? { id, status } : [];
    });
    if (moved.length > 0) announceStatus(moved);
    return { success: true, changed } as const;
  };

  const ids = [...changes.keys()];
  const isAlone = (id: TaskId) => ids.length === 1 || (changes.get(id)!.status && isOfSeries(known.get(id)));
  const single = new Set(ids.filter(isAlone));
  const removeEdits = taskEdits.addEditToMany(ids, (task) => ({ ...task, ...edits.get(task.id) }));
  try {
    const refusals = new Map([
      ...(await changeMany(
        ids.filter((id) => !single.has(id)),
        { together, alone },
      )),
      ...(await changeMany([...single], { alone })),
    ]);
    const done = asked.filter(({ id }) => !refusals.has(id));
    notifyOfEndedApprovals(done.flatMap((one) => (changes.get(one.id) === one ? [] : (known.get(one.id) ?? []))));
    return { refusals, edits: new Map(done.map(({ id }) => [id, edits.get(id)!])) };
  } finally {
    removeEdits();
  }
}
