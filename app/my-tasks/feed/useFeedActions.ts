import { useContext, useMemo } from 'react';
import { usePlanActions } from '#components/planning/usePlanActions.ts';
import { useTaskRights } from '#components/tasks/people/useTaskRights.ts';
import { useChangeStatus } from '#components/tasks/status/useChangeStatus.ts';
import { beginOwnStep } from '#components/tasks/undo/beginOwnStep.ts';
import { beginStep } from '#components/tasks/undo/beginStep.ts';
import { isStillThere } from '#core/api/isStillThere.ts';
import { sameId } from '#core/lib/sameId.ts';
import { getNextStage, STATUS_CLOSED, STATUS_COMPLETED } from '#core/lib/statuses.ts';
import { dayIn, now } from '#core/lib/time.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import { isPlannedByToday } from '#core/planning/attention.ts';
import type { StatusRow, Task, TaskUser } from '#core/records/task.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { editOf, withEndedApproval } from '#core/tasks/changeTask.ts';
import { markTask, ownRowOf, planTask } from '#core/tasks/ownMarks.ts';
import { bringTaskBack, removeTask } from '#core/tasks/removeTask.ts';
import { taskEdits } from '#core/tasks/taskEdits.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastSuccess, toastUndoable } from '#ui/toasts/toasts.ts';
import { useFading } from '../useFading.ts';

type TaskId = Task['id'];

interface MarkTexts {
  /** What cannot be done without being on the task. */
  readonly verb: string;
  readonly failure: string;
  /** Offers to undo it. */
  readonly done?: string;
}

const CLOSING = {
  [STATUS_COMPLETED]: 'Task completed',
  [STATUS_CLOSED]: 'Task closed',
  hold: 'Task on hold',
} as const;

/** What can be done to a task of the feed: each at once, each refusal told, and most to be undone. `tasks` are those it lists. */
export function useFeedActions(tasks: readonly Task[]) {
  const store = useContext(StoreContext)!;
  const { planFor } = usePlanActions();
  const changeStatus = useChangeStatus({ failure: 'Failed to update task' });
  const changeListing = useChangeStatus({ failure: 'Failed to update Job Board' });
  const { mayDelete } = useTaskRights();
  const [fadingIds, fadeOut] = useFading();
  const findListed = useSteadyCallback((id: TaskId) => tasks.find((task) => sameId(task.id, id)));

  const actions = useMemo(() => {
    /** A task of the page's own list, as it is shown; none for what only stands in another one. */
    const stored = (id: TaskId): Task | undefined => {
      const task = store.now().tasks.find((one) => sameId(one.id, id));
      return task && taskEdits.apply(task.id, task);
    };

    /** A window that is closed while the row fades would lose the change. */
    const leave = (id: TaskId, change: () => Promise<void>) => holdWindowFor(fadeOut(id, change));

    const setStatus = async (id: TaskId, status: string, done: string) => {
      if (!stored(id)) return;
      const offerUndo = beginStep(store, [id]);
      const edit = editOf(store, withEndedApproval(store, { id, status }));
      if (await changeStatus(id, status)) offerUndo(new Map(), () => done, { edits: new Map([[id, edit]]) });
    };

    /** Who owns a task need not be on it yet. */
    const ownRow = async (id: TaskId, { verb, failure }: MarkTexts): Promise<TaskUser | undefined> => {
      const own = ownRowOf(store, id);
      if (own) return own;
      if (!sameId(findListed(id)?.owner, store.now().userData?.companyUser.id)) {
        toastError(`Can't ${verb} — you're not assigned to this task`);
        return undefined;
      }
      const answer = await planTask(store, id, null);
      if (answer.success) return answer.task_user;
      toastFailure(answer, failure);
      return undefined;
    };

    const mark = async (
      row: TaskUser,
      name: Parameters<typeof markTask>[2],
      value: string | null,
      texts: MarkTexts,
    ) => {
      const { failure, done } = texts;
      const offerUndo = done && beginOwnStep(store, [row.task_id]);
      const answer = await holdWindowFor(markTask(store, row, name, value));
      if (!answer.success) toastFailure(answer, failure);
      else if (offerUndo) offerUndo(new Map(), () => done);
    };

    return {
      plan: (id: TaskId, day: string) => planFor(id, day),
      planWithFade: (id: TaskId, day: string) => leave(id, () => planFor(id, day)),
      close: (id: TaskId, status: keyof typeof CLOSING) => setStatus(id, status, CLOSING[status]),
      advance: (id: TaskId, stage: StatusRow) => setStatus(id, stage.value, `Task advanced to "${stage.title}"`),

      async advanceToNext(id: TaskId) {
        const next = getNextStage(stored(id)?.status, store.now().statusLists);
        if (next) await setStatus(id, next.value, `Task advanced to "${next.title}"`);
      },

      async toggleLater(id: TaskId) {
        const texts = { verb: 'save', failure: 'Failed to update Later' };
        const row = await ownRow(id, texts);
        if (row) await mark(row, 'later_at', row.later_at ? null : now().toISOString(), texts);
      },

      async review(id: TaskId) {
        const texts = { verb: 'review', failure: 'Failed to mark reviewed', done: 'Reviewed — back in Backlog' };
        const row = await ownRow(id, texts);
        if (row) await mark(row, 'parked_at', now().toISOString(), texts);
      },

      /** Takes a task off today's list: off the plan, or out of sight until tomorrow. */
      async dismiss(id: TaskId) {
        const row = await ownRow(id, { verb: 'remove', failure: 'Failed to update Today' });
        if (!row) return;
        await leave(id, () =>
          isPlannedByToday(row)
            ? mark(row, 'next_work_day', null, {
                verb: 'remove',
                failure: 'Failed to remove from Today',
                done: 'Removed from Today',
              })
            : mark(row, 'today_dismissed_on', dayIn(0), {
                verb: 'remove',
                failure: 'Failed to update Today',
                done: 'Not today — back tomorrow',
              }),
        );
      },

      async remove(id: TaskId) {
        const task = stored(id);
        if (!task) return;
        if (!mayDelete(task)) {
          toastError("Can't delete — only the team deletes this task");
          return;
        }
        const answer = await holdWindowFor(removeTask(store, id));
        if (isStillThere(answer)) return toastFailure(answer, 'Failed to delete task');
        toastUndoable('Task deleted', async () => {
          const restored = await holdWindowFor(bringTaskBack(store, task));
          if (!restored.success) toastFailure(restored, 'Failed to restore task');
        });
      },

      /** Offers a task on the job board, or withdraws it. */
      async toggleListing(id: TaskId) {
        const task = stored(id);
        if (!task) return;
        const list = (prev_status: string | null | undefined) => changeListing(id, 'available', { prev_status });
        if (task.status !== 'available') {
          if (await list(task.status)) toastSuccess('Listed on Job Board');
          return;
        }
        if (!(await changeListing(id, task.prev_status || 'in-progress', { prev_status: null }))) return;
        toastUndoable('Removed from Job Board', () => list(task.prev_status));
      },
    };
  }, [store, planFor, changeStatus, changeListing, mayDelete, findListed, fadeOut]);

  return { actions, fadingIds };
}
