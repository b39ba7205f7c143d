/*
 * Builds the acts of the drawer around one store. Updates and deletions run through a common path
 * that sends the request, holds the window meanwhile and turns a failure into a toast. Callers
 * mostly get nothing back; only an edit reports its outcome, since its form must know whether to
 * close.
 */
import { isUnreachable } from '#core/api/isUnanswered.ts';
import { changeCommitment, loadOpenCommitments } from '#core/commitments/openCommitments.ts';
import { oncePerId } from '#core/lib/oncePerId.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import type { Commitment } from '#core/records/planning.ts';
import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { deleteWithUndo } from '../deleteWithUndo.ts';
import { promoteToTask } from '../promoteToTask.ts';
import type { CommitmentChanges } from './CommitmentRow.tsx';

/** What people do with a commitment in the drawer. A refusal is told, and leaves all as it was. */
export function drawerActions(store: AppStore) {
  // One guard serves all the acts, so finishing and deleting the same commitment fall under the
  // same id.
  const oncePer = oncePerId();

  /** Resolves to the answer of what worked. */
  async function once<Answer extends object>(
    id: Commitment['id'],
    send: () => Promise<ServiceResult<Answer>>,
    tell: (failure: ServiceFailure) => void,
  ) {
    // The request is passed as a function, so it starts only when the guard calls it. The guard
    // may give no answer; then no toast appears and the result is undefined, as after a failure.
    const answer = await oncePer(id, () => holdWindowFor(send()));
    if (answer?.success) return answer;
    if (answer) tell(answer);
    return undefined;
  }

  // An unreachable server gets one general text for all updates, other failures the words of the
  // act: status 500 on an edit shows 'Failed to save edit'.
  const change = (commitment: Commitment, changes: CommitmentChanges, refusal: string) =>
    once(
      commitment.id,
      () => changeCommitment(store, commitment.id, changes),
      (failure) => toastFailure(failure, isUnreachable(failure) ? 'Failed to update commitment' : refusal),
    );

  return {
    finish: (commitment: Commitment) => void change(commitment, { status: 'done' }, 'Failed to mark as done'),

    miss: (commitment: Commitment) => void change(commitment, { status: 'missed' }, 'Failed to mark as missed'),

    /** Says whether it was saved. */
    edit: async (commitment: Commitment, changes: CommitmentChanges) =>
      (await change(commitment, changes, 'Failed to save edit')) !== undefined,

    async reopen(commitment: Commitment) {
      // Only a successful change loads the open list again, and nothing waits for that load.
      if (await change(commitment, { status: 'open' }, 'Failed to reopen')) void loadOpenCommitments(store);
    },

    remove: ({ id }: Commitment) =>
      void once(
        id,
        () => deleteWithUndo(store, id),
        (failure) => toastFailure(failure, isUnreachable(failure) ? 'Failed to delete commitment' : 'Failed to delete'),
      ),

    // Goes around `once`, because `promoteToTask` holds the window and shows its toasts itself.
    promote: ({ id }: Commitment) => void oncePer(id, () => promoteToTask(store, id)),
  };
}
