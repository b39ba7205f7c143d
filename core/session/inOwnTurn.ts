import { inTurn } from '../lib/inTurn.ts';
import type { ServiceFailure } from '../records/result.ts';
import { currentSender, isStillSignedIn } from './session.ts';

/**
 * As `inTurn`, for what somebody changes, in whichever of their windows: what they did last also arrives last. What still
 * waits when they sign out is not sent in the next person's name.
 */
export function inOwnTurn<Answer extends object>(
  key: string,
  begin: () => Promise<Answer>,
): Promise<Answer | ServiceFailure> {
  const sender = currentSender();
  const send = async (): Promise<Answer | ServiceFailure> =>
    isStillSignedIn(sender) ? begin() : { success: false, signedOut: true };
  // Pages of a plain http address have no locks.
  return navigator.locks ? navigator.locks.request(`turn of ${key}`, send) : inTurn(key, send);
}
