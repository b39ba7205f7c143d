/*
 * Removes a commitment and, if that worked and the answer carries a way back, offers to undo it.
 */
import { removeCommitment } from '#core/commitments/removeCommitment.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import type { Commitment } from '#core/records/planning.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { offerUndoUntilDone } from '#ui/toasts/offerUndoUntilDone.ts';

/** Deletes a commitment, which can be taken back. The caller tells of a refusal. */
export async function deleteWithUndo(store: AppStore, id: Commitment['id']): Promise<ServiceResult<object>> {
  const answer = await holdWindowFor(removeCommitment(store, id));
  // A refusal raises no message here and is simply returned. The offer isn't awaited, so the
  // caller gets its answer without waiting for the person to decide.
  if (answer.success && answer.undo) {
    const failureText = "Couldn't bring that commitment back";
    offerUndoUntilDone({ message: 'Commitment deleted', undo: answer.undo, failureText });
  }
  return answer;
}
