import { useCallback, useContext } from 'react';
import { readDay } from '#core/lib/time.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import type { Task } from '#core/records/task.ts';
import type { ChangedTask, TaskChanges } from '#core/services/tasks.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { changeTask } from '#core/tasks/changeTask.ts';
import type { TaskEdit } from '#core/tasks/taskEdits.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

type Changes = Omit<TaskChanges, 'id'>;

/** What to say when a change is refused and the server gives no reason, by the field that was changed. */
const FAILURES: Partial<Record<keyof Changes, string>> = {
  due_date: 'Failed to update due date',
  needs_direction: "Couldn't update needs-direction flag",
  status: "The status couldn't be changed. Try again in a moment.",
  priority: "The priority couldn't be changed. Try again in a moment.",
  owner: "The owner couldn't be changed. Try again in a moment.",
  project_contract_id: "The contract couldn't be changed. Try again in a moment.",
  project_id: "The project couldn't be changed. Try again in a moment.",
  tags: 'Failed to update tags',
};

/** A finished task of a series may have brought the next one, and one that was reopened may have taken it back. */
export function tellNextTask({ recurring_next_task: next, recurring_task_taken_back: former }: ChangedTask): void {
  const dueOf = (task: Task) => readDay(task.due_date)?.toDate().toLocaleDateString() ?? 'no date';
  if (next) toastSuccess(`Next recurring task created, due ${dueOf(next)}`);
  if (former) toastSuccess(`Took back the next recurring task, due ${dueOf(former)}`);
}

/**
 * Changes what is chosen of a task, in a list as in its own view. It shows at once; a refused choice goes back alone and is
 * told. What is typed goes through `changeTask` itself: its words must stay in their field. `failure` is said in place of
 * the field's own words.
 */
export function useChangeTask(failure?: string) {
  const store = useContext(StoreContext)!;
  return useCallback(
    async (id: Task['id'], changes: Changes, shown?: TaskEdit, ofNewest?: Parameters<typeof changeTask>[3]) => {
      const answer = await holdWindowFor(changeTask(store, { id, ...changes }, shown, ofNewest));
      if (answer.success) {
        tellNextTask(answer);
      } else if (answer.code !== 'job_board_blocked') {
        const [field] = Object.keys(changes) as (keyof Changes)[];
        toastFailure(answer, failure ?? FAILURES[field!] ?? "This couldn't be changed. Try again in a moment.");
      }
      return answer;
    },
    [store, failure],
  );
}
