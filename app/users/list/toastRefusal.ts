/*
 * Shows a failed step as one toast that joins the caller's text with the explained reason.
 */
import { explained } from '#core/api/explained.ts';
import { asSentence } from '#core/lib/asSentence.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

/** Says what failed, and why. */
export function toastRefusal(text: string, failure: ServiceFailure): void {
  const { message, ...known } = explained(failure);
  // Without a reason the caller's text stands alone.
  toastFailure({ ...known, message: message ? `${text} ${asSentence(message)}` : text }, text);
}
