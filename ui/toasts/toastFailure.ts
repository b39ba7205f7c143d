import type { ServiceFailure } from '#core/records/result.ts';
import { type BRIEFLY, toastError } from './toasts.ts';

/** For a request that somebody waits for, and that can be sent again as it was. */
export const NO_ANSWER = 'The server does not answer. Check your connection and try again.';

/** Tells the person what the server said of a failed request, else `text`; nobody when the sender has signed out since. */
export function toastFailure(
  { message, signedOut }: Pick<ServiceFailure, 'message' | 'signedOut'>,
  text: string,
  ...options: [typeof BRIEFLY?]
): void {
  if (!signedOut) toastError(message || text, ...options);
}
