import { useIsOwnCommitment } from '#core/commitments/useIsOwnCommitment.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Commitment } from '#core/records/planning.ts';
import { useColleague } from '../people/useColleague.ts';

/** Who else is in a promise: whom the person made it to ("→"), or who made it to them ("←"). */
export function useOtherParty(commitment: Pick<Commitment, 'made_by_company_user_id' | 'made_by' | 'made_to'>) {
  const { made_by, made_to } = commitment;
  const isOwn = useIsOwnCommitment()(commitment);
  const maker = useColleague(made_by?.id) ?? made_by;
  if (!isOwn) return maker && { sign: '←', person: maker };
  return made_to && !sameId(made_to.id, made_by?.id) ? { sign: '→', person: made_to } : undefined;
}
