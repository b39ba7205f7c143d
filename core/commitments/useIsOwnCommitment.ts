import { sameId } from '../lib/sameId.ts';
import { useSelect } from '../store/useAppContext.ts';

interface Made {
  readonly made_by_company_user_id: number | null;
}

/**
 * Tells the promises that the person made: their words and day, their progress and their end are up to them. Whom
 * something was promised to can only say what became of it.
 */
export function useIsOwnCommitment(): (commitment: Made) => boolean {
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  return ({ made_by_company_user_id: maker }) => !maker || sameId(maker, me);
}
