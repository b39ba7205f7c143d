import type { CheckoutResult } from '#core/desktop/git.ts';
import { listed } from '#core/lib/listed.ts';
import { toastNotification } from '#ui/toasts/toasts.ts';

/** Tells what else a person should know of a checkout that went well: where their commits are kept, say. */
export function toastNotes(results: readonly CheckoutResult[]): void {
  for (const note of new Set(results.flatMap(({ notes = [] }) => notes))) {
    const repositories = results.filter(({ notes }) => notes?.includes(note)).map(({ repo }) => repo);
    toastNotification(listed(repositories), note);
  }
}
