import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { toastFailure } from './toastFailure.ts';
import { toastUndoable } from './toasts.ts';

interface Step {
  readonly message: string;
  /** May be called again after a failure, and finds out then what that try has done. */
  readonly undo: () => Promise<ServiceResult<object>>;
  readonly failureText: string;
}

/**
 * Offers to undo a step that the server has carried out. What was before is known here alone, so the offer is made again
 * when that fails: a later step may have to be undone first.
 */
export function offerUndoUntilDone(step: Step): void {
  toastUndoable(step.message, async () => {
    const answer = await holdWindowFor(step.undo());
    if (answer.success) return;
    toastFailure(answer, step.failureText);
    if (!answer.signedOut && !answer.authExpired) offerUndoUntilDone(step);
  });
}
