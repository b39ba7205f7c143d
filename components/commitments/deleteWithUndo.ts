import { removeCommitment } from '#core/commitments/removeCommitment.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import type { Commitment } from '#core/records/planning.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastUndoable } from '#ui/toasts/toasts.ts';

/** Deletes a commitment, which can be taken back. The caller tells of a refusal. */
export async function deleteWithUndo(store: AppStore, id: Commitment['id']): Promise<ServiceResult<object>> {
  const answer = await holdWindowFor(removeCommitment(store, id));
  if (answer.success && answer.undo) offerUndo(answer.undo);
  return answer;
}

function offerUndo(undo: () => Promise<ServiceResult<object>>): void {
  toastUndoable('Commitment deleted', async () => {
    const answer = await holdWindowFor(undo());
    if (answer.success) return;
    toastFailure(answer, "Couldn't bring that commitment back");
    offerUndo(undo); // its words are nowhere else
  });
}
