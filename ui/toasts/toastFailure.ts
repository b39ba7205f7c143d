import type { ServiceFailure } from '#core/records/result.ts';
import { type BRIEFLY, toastError } from './toasts.ts';

/** Tells the person what the server said of a failed request, else `text`; nobody when the sender has signed out since. */
export function toastFailure(
  { message, signedOut }: Pick<ServiceFailure, 'message' | 'signedOut'>,
  text: string,
  ...options: [typeof BRIEFLY?]
): void {
  if (!signedOut) toastError(message || text, ...options);
}
