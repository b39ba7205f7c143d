import { ownRefusal } from '../api/ownRefusal.ts';
import type { UserData } from '../records/person.ts';
import type { ServiceFailure } from '../records/result.ts';
import { hasChangedCompany } from './hasChangedCompany.ts';

/**
 * Sends a change that names no company. From a page that still shows the former one, where `shown` is who the person was, it
 * would reach the other.
 */
export async function inShownCompany<Answer extends object>(
  shown: UserData | undefined,
  send: () => Promise<Answer>,
): Promise<Answer | ServiceFailure> {
  return hasChangedCompany(shown?.user_id, shown?.companyUser?.company_id)
    ? ownRefusal('You changed companies meanwhile.')
    : send();
}
