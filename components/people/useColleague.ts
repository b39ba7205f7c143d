import { type Id, sameId } from '#core/lib/sameId.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { useSelect } from '#core/store/useAppContext.ts';

/** Somebody of the company, by their company user id. */
export const useColleague = (companyUserId: Id | null | undefined): CompanyUser | undefined =>
  useSelect('company_users', (people) => people.find(({ id }) => sameId(id, companyUserId)));
