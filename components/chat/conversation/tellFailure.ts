import type { ServiceFailure } from '#core/records/result.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

/** Tells what the server says of a refusal, else `text`. Returns what the refused step resolves to. */
export function tellFailure(failure: ServiceFailure, text: string): false {
  const isAnswer = failure.status !== undefined;
  toastFailure({ ...failure, message: isAnswer ? failure.error || failure.message : undefined }, text);
  return false;
}
