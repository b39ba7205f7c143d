import { useEffect } from 'react';
import { rememberLostLink } from '#core/navigation/lostLink.ts';
import { useSelect } from '#core/store/useAppContext.ts';

interface MaybeElsewhereProps {
  /** How the sentence begins, after what was said before. */
  readonly lead?: 'Or it is' | 'It may be';
  /** Where it would be shown; else that is what the address has open. */
  readonly place?: string;
}

/**
 * Follows on the words that something can't be found. Who has several companies may find it in another, whether or not
 * it is there, and is led to it by the change of company.
 */
export function MaybeElsewhere({ lead = 'Or it is', place }: MaybeElsewhereProps) {
  const hasOthers = useSelect('my_companies', (all) => all.length > 1);
  // Learnt late when the person has changed companies in another browser.
  const companyId = useSelect('userData', (session) => session?.companyUser?.company_id);
  useEffect(() => (hasOthers ? rememberLostLink(place) : undefined), [hasOthers, place, companyId]);
  return hasOthers && ` ${lead} in another of your companies: change there and open the link again.`;
}
