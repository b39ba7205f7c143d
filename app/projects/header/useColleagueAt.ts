import { useActiveColleagues } from '#components/people/useActiveColleagues.ts';
import type { CompanyUser } from '#core/records/person.ts';

const plain = (address: string) => address.trim().toLowerCase();

/** Who works in the company under an address, as typed. Clients' guests don't. */
export const useColleagueAt = (email: string): CompanyUser | undefined =>
  useActiveColleagues().find(
    (person) => person.user_role !== 'guest_user' && person.email && plain(person.email) === plain(email),
  );
