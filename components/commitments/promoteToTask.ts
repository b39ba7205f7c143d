/*
 * Asks the service to make a task of a commitment, then notes the task's id on the open commitment
 * and sets that task as the one to edit. A failure shows a toast and leaves the store untouched.
 */
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import type { Commitment } from '#core/records/planning.ts';
import { promoteCommitment } from '#core/services/commitments.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { changeRow } from '#core/store/lists.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

/** Makes a task of a commitment, which stays, and opens that. */
export async function promoteToTask(store: AppStore, id: Commitment['id']): Promise<void> {
  const answer = await holdWindowFor(promoteCommitment(id));
  if (!answer.success) return toastFailure(answer, "Couldn't make that a task");
  toastSuccess('Now a task as well.');
  const task_id = answer.task.id;
  // Batched so that both changes arrive as one update. `rows &&` leaves a list that has not been
  // loaded as it is.
  store.batch(() => {
    store.setItemFn('openCommitments', (rows) => rows && changeRow(rows, id, () => ({ task_id })));
    store.setItem('editTaskId', task_id);
  });
}
