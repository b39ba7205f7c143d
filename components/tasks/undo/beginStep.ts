/*
 * Keeps how tasks, their people and the lists stand before a step, so that the toast after it can
 * offer to take the step back. The first call has to come before anything changes, as it reads the
 * store at once. The function that it returns reads the people again and pairs both states into a
 * step for each changed task that was known. Undo hands these to `undoSteps`, and what fails there
 * is offered once more.
 */
import type { Refusals } from '#core/api/changeMany.ts';
import { counted } from '#core/lib/counted.ts';
import { sameId } from '#core/lib/sameId.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import { planBefore } from '#core/planning/planner.ts';
import type { Task, TaskUser } from '#core/records/task.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { findKnownTask } from '#core/tasks/findKnownTask.ts';
import type { TaskEdit } from '#core/tasks/taskEdits.ts';
import type { TaskStep } from '#core/tasks/undoneStep.ts';
import { toastSuccess, toastUndoable } from '#ui/toasts/toasts.ts';
import { peopleOn } from '../people/taskPeople.ts';
import { mayUndo } from './mayUndo.ts';
import { tellRefusals } from './tellRefusals.ts';
import { type MoveBack, undoSteps } from './undoSteps.ts';

type TaskId = Task['id'];

interface Done {
  /** What fields the tasks hold now, where it changed any. */
  readonly edits?: ReadonlyMap<TaskId, TaskEdit>;
  /** What has changed along with them. */
  readonly others?: readonly TaskStep[];
  readonly moveBack?: MoveBack;
  readonly onUndo?: () => void;
}

/**
 * Notes how tasks are before somebody's step on them. What it returns tells that the step is done, and offers to take it
 * back with those that it has changed. `isConcerned` names the rows of people that it changes.
 */
export function beginStep(
  store: AppStore,
  ids: readonly TaskId[],
  isConcerned: (row: TaskUser) => boolean = () => false,
) {
  const { tasks: listed, tasksOf, taskUsers, userData } = store.now();
  const before = new Map(ids.map((id) => [id, findKnownTask(store, id)]));
  const concerned = (id: TaskId, rows: readonly TaskUser[]) => peopleOn(id, rows).filter(isConcerned);
  const isMine = (row: TaskUser) => sameId(row.company_user_id, userData?.companyUser.id);
  // The day plan is kept only if the step concerns the person's own row on at least one of the
  // tasks.
  const plan = ids.some((id) => concerned(id, taskUsers).some(isMine)) ? planBefore(store) : undefined;

  return (refusals: Refusals, say: (tasks: string) => string, { edits, others = [], moveBack, onUndo }: Done = {}) => {
    const changed = ids.filter((id) => !refusals.has(id));
    // With all tasks refused there is nothing to announce or to take back, so no toast comes.
    if (changed.length === 0) return;
    const after = store.now().taskUsers;
    const steps = changed.flatMap((id): TaskStep[] => {
      const task = before.get(id);
      if (!task) return [];
      const people = { peopleBefore: concerned(id, taskUsers), peopleAfter: concerned(id, after) };
      return [{ before: task, changed: edits?.get(id) ?? {}, ...people }];
    });
    const offer = (message: string, left: readonly TaskStep[]) => {
      // One step that may be undone is enough for the offer. An empty list gets it too, as
      // `onUndo` may still have something to do.
      if (left.length > 0 && !left.some((step) => mayUndo(step, store.now()))) return toastSuccess(message);
      toastUndoable(message, async () => {
        onUndo?.();
        const failed = await holdWindowFor(undoSteps(store, left, { listed, tasksOf, plan }, moveBack));
        // `undoSteps` leaves out a sub-task whose parent failed, without a refusal of its own.
        // Looking at the parent's id as well keeps that sub-task for the next try.
        const again = left.filter(
          ({ before: { id, parent_task_id } }) => failed.has(id) || failed.has(parent_task_id ?? ''),
        );
        if (again.length === 0) return;
        tellRefusals(
          failed,
          again.map((step) => step.before),
        );
        offer(`${counted(failed.size, 'task')} not undone`, again);
      });
    };
    offer(say(counted(changed.length, 'task')), [...steps, ...others]);
  };
}
