/*
 * Removes one person from a task and keeps an undo on offer for as long as the removal stands. The
 * pick goes through taskPicks, and its picks together with the rows in the store tell whether it
 * still stands. An undo picks the person again, waits for the save, and then gives back the list
 * entry and the plan that were noted before the removal.
 */
import { sameId } from '#core/lib/sameId.ts';
import type { Task, TaskUser } from '#core/records/task.ts';
import { currentSender, isStillSignedIn } from '#core/session/session.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { formerMarks } from '#core/tasks/formerMarks.ts';
import { listAgain } from '#core/tasks/listAgain.ts';
import { offerUndoWhile } from '#ui/toasts/offerUndoWhile.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastWarning } from '#ui/toasts/toasts.ts';
import { restoreMarks } from './restoreMarks.ts';
import { assignedAmong, peopleOn, withPicks } from './taskPeople.ts';
import { taskPicks } from './taskPicks.ts';

const rowOf = (store: AppStore, taskId: Task['id'], personId: number) =>
  peopleOn(taskId, store.now().taskUsers).find((row) => sameId(row.company_user_id, personId));

/**
 * Takes somebody off a task, and offers to put them back with what they had planned. Resolves when the offer is over.
 */
export function takeOffTask(store: AppStore, taskId: Task['id'], personId: number): Promise<void> {
  // Read before the pick, since afterwards the row with the plan, and maybe the task itself, can
  // be gone from the store.
  const { tasks, tasksOf, company_users } = store.now();
  const former = rowOf(store, taskId, personId);
  const name = company_users.find(({ id }) => sameId(id, personId))?.name ?? former?.user.name ?? 'This person';
  const listed = tasks.find(({ id }) => sameId(id, taskId));

  const sender = currentSender();
  const putBack = async () => {
    taskPicks.pick(store, taskId, personId, true);
    await taskPicks.saveNow(store, taskId);
    // Looked up again after the save, because the person may have come back with a new row; none
    // at all means that the save did not go through.
    const row = rowOf(store, taskId, personId);
    if (!row) {
      if (isStillSignedIn(sender)) void offer(); // it was refused, which has been told
      return;
    }
    if (listed) listAgain(store, { listed: tasks, tasksOf }, [listed]); // whoever left a task has lost it there
    if (former) await planAgain(store, former, row, name);
  };

  const offer = () =>
    offerUndoWhile({
      message: `${name} removed from the task`,
      undo: putBack,
      // With 12 and 13 stored, a pick that takes off 13 leaves [12], so the removal counts as
      // made. Once that pick is gone and 13 is still stored, it no longer does.
      isMade: () => {
        const stored = assignedAmong(peopleOn(taskId, store.now().taskUsers));
        return !withPicks(stored, taskPicks.of(taskId)).includes(personId);
      },
      subscribe: taskPicks.subscribe,
    });

  // Comes before the offer, whose isMade would otherwise still find the person on the task.
  taskPicks.pick(store, taskId, personId, false);
  return offer();
}

/** The server forgets somebody's plan for a task when they leave it. */
async function planAgain(store: AppStore, former: TaskUser, row: TaskUser, name: string): Promise<void> {
  const { refusal, isIncomplete } = await restoreMarks(store, [row], formerMarks([former], [], [row]));
  if (isIncomplete) toastWarning(`${name} is on the task again, but not what they had planned with it.`);
  if (refusal) toastFailure(refusal, `What ${name} had planned with the task couldn't be brought back.`);
}
