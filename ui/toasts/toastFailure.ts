import type { ServiceFailure } from '#core/records/result.ts';
import { type BRIEFLY, toastError } from './toasts.ts';

/**
 * Tells the person what the server said of a failed request, else `text`. Nobody when the sender has signed out since, or
 * when their session has ended: the sign-in page says so. Nor whoever was asked, and thought better of it.
 */
export function toastFailure(
  {
    message,
    signedOut,
    authExpired,
    isOwnChoice,
  }: Pick<ServiceFailure, 'message' | 'signedOut' | 'authExpired' | 'isOwnChoice'>,
  text: string,
  ...options: [typeof BRIEFLY?]
): void {
  if (!signedOut && !authExpired && !isOwnChoice) toastError(message || text, ...options);
}
