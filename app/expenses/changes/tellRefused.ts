import type { Refusals } from '#core/api/changeMany.ts';
import { isUnreachable } from '#core/api/isUnanswered.ts';
import { NO_ANSWER } from '#core/api/noAnswer.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

/** Tells how many of some expenses could not be changed, and why. `text` stands for a refusal without a reason. */
export function tellRefused(refusals: Refusals<number>, all: number, text: string): void {
  const [failure] = refusals.values();
  if (!failure) return;
  if (refusals.size === all) return toastFailure(failure, text);
  const reason = failure.message || (isUnreachable(failure) ? NO_ANSWER : text);
  toastFailure({ ...failure, message: `${refusals.size} of ${all} expenses were not changed: ${reason}` }, text);
}
