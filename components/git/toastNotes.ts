import type { CheckoutResult } from '#core/desktop/git.ts';
import { toastNotification } from '#ui/toasts/toasts.ts';

/** Tells what else a person should know of a checkout that went well: where their commits are kept, say. */
export function toastNotes(results: readonly CheckoutResult[]): void {
  for (const { repo, notes = [] } of results) for (const note of notes) toastNotification(repo, note);
}
