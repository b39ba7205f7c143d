import { explained } from '#core/api/explained.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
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
 * when that fails.
 */
export function offerUndoUntilDone(step: Step): void {
  toastUndoable(step.message, async () => {
    const answer = await holdWindowFor(step.undo());
    if (answer.success) return;
    toastFailure(explained(answer), step.failureText);
    if (!isFinal(answer)) offerUndoUntilDone(step);
  });
}

/** Nobody is there any more who could try again, or somebody has changed the same since. */
const isFinal = ({ status, signedOut, authExpired }: ServiceFailure) =>
  signedOut || authExpired || Number(status) === 409;
