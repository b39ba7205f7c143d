import { createOnce, keptAsText } from '#core/api/createOnce.ts';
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

/** Takes a company over. Where the answer to a try is lost and its link is used up by now, that try has worked. */
export const claimOnce = (token: string) =>
  createOnce<Claim, { readonly needs_account: boolean }>(
    async () => {
      const answer = await claimWorkspace(token);
      if (answer.success || !answer.needs_account) return answer;
      return { success: true, needs_account: true, message: answer.message ?? '' };
    },
    async () => {
      const offer = await getClaim(token);
      if (offer.success) return undefined;
      return isUnanswered(offer) ? offer : { success: true, needs_account: false };
    },
    unansweredClaim(token),
  );
