import { isUnanswered } from '#core/api/isUnanswered.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import type { Client, ClaimOffer } from '#core/records/client.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { getClaimInvite, sendClaimInvite } from '#core/services/claims.ts';

const isOfferedTo = ({ state, invite }: ClaimOffer, email: string) =>
  state === 'invited' && invite?.email.toLowerCase() === email.toLowerCase();

/**
 * Offers a client's company to an address, once: a second offer would end the link of the first, which may be a colleague's
 * or come from a try without an answer.
 */
export async function offerWorkspace(clientId: Client['id'], email: string): Promise<ServiceResult<object>> {
  const now = await getClaimInvite(clientId);
  if (!now.success || isOfferedTo(now, email)) return now;
  if (now.invite) return ownRefusal(`It is offered to ${now.invite.email} already. Withdraw that offer first.`);
  const answer = await sendClaimInvite(clientId, email);
  if (answer.success || !isUnanswered(answer)) return answer;
  const later = await getClaimInvite(clientId);
  return later.success && isOfferedTo(later, email) ? later : answer;
}
