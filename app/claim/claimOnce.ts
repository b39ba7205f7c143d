import { keptAsText } from '#core/api/createOnce.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { readStored, writeStored } from '#core/lib/storage.ts';
import type { Claim } from '#core/records/client.ts';
import { claimWorkspace, getClaim } from '#core/services/claims.ts';

/** A take-over without an answer, which outlives the page: the link may be used up by it. */
export const unansweredClaim = (token: string) =>
  keptAsText<Claim>({
    now: () => readStored(`claim ${token}`) ?? undefined,
    set: (text) => writeStored(`claim ${token}`, text ?? null),
  });

export interface Taking {
  /**
   * "account", "sign-in": what the person has to do first. "password": the company is theirs, but their former password has
   * ended. "closed": a former try had no answer, and the link is closed by now. Nobody knows whether that try has used it up,
   * or somebody has withdrawn it.
   */
  readonly outcome: 'done' | 'password' | 'account' | 'sign-in' | 'closed' | 'failed';
  readonly message?: string | undefined;
}

/** Takes a company over, however often somebody has to try. `createOnce` would take a closed link for a success. */
export async function claimOnce(token: string, claim: Claim): Promise<Taking> {
  const unanswered = unansweredClaim(token);
  const wasTried = unanswered.now() !== undefined;
  unanswered.set(claim);
  const answer = await claimWorkspace(token);
  const { message } = answer;
  const needsSignIn = answer.needs_sign_in || (!answer.success && answer.authExpired);
  const first = answer.needs_account ? 'account' : needsSignIn ? 'sign-in' : undefined;
  if (!first && !answer.success) {
    if (isUnanswered(answer)) return { outcome: 'failed', message };
    const offer = wasTried ? await getClaim(token) : undefined;
    if (offer && !offer.success) return { outcome: isUnanswered(offer) ? 'failed' : 'closed', message };
  }
  unanswered.set(undefined);
  const done = answer.needs_new_password ? 'password' : 'done';
  return { outcome: first ?? (answer.success ? done : 'failed'), message };
}
