import { notify } from '../notify.ts';
import type { ServiceFailure } from '../records/result.ts';
import { isUnreachable } from './isUnanswered.ts';

interface Words {
  readonly customMessage?: string | undefined;
  readonly networkMessage?: string | undefined;
}

/** Tells the person that a request has failed. Nobody when their session has ended: the sign-in page says so. */
export function notifyOfFailure(failure: ServiceFailure, { customMessage, networkMessage }: Words = {}): void {
  if (failure.signedOut || failure.authExpired) return;
  const error = typeof failure.error === 'string' ? failure.error : '';
  const text = isUnreachable(failure)
    ? networkMessage || 'Network error. Please check your connection and try again.'
    : customMessage || error || 'An unexpected error occurred. Please try again.';
  notify({ kind: 'failure', text });
}
