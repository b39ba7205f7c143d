import { isUnreachable } from '#core/api/isUnanswered.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

/** Tells what the server says of a refusal, else `text`. Returns what the refused step resolves to. */
export function tellFailure(failure: ServiceFailure, text: string): false {
  toastFailure({ ...failure, message: isUnreachable(failure) ? undefined : failure.error || failure.message }, text);
  return false;
}
