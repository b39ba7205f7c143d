import { inTurn } from '../lib/inTurn.ts';
import type { ServiceFailure } from '../records/result.ts';
import { currentSender, isStillSignedIn } from './session.ts';

/** As `inTurn`, for what somebody changes: what still waits when they sign out is not sent in the next person's name. */
export function inOwnTurn<Answer extends object>(
  key: string,
  begin: () => Promise<Answer>,
): Promise<Answer | ServiceFailure> {
  const sender = currentSender();
  return inTurn<Answer | ServiceFailure>(key, async () =>
    isStillSignedIn(sender) ? begin() : { success: false, signedOut: true },
  );
}
