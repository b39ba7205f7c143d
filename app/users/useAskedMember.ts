import { useEffect } from 'react';
import { useSearchParams } from 'react-router';
import { replaceQuery } from '#core/navigation/replaceQuery.ts';
import type { CompanyUser } from '#core/records/person.ts';

const KEY = 'company_user_id';

/** Other pages lead to a member by the address, "/users?company_user_id=7", which is read once the members are there. */
export function useAskedMember(members: readonly CompanyUser[] | undefined, open: (member: CompanyUser) => void): void {
  const asked = useSearchParams()[0].get(KEY);
  const member = members?.find(({ id }) => String(id) === asked);
  useEffect(() => {
    if (!member) return;
    open(member);
    replaceQuery((query) => query.delete(KEY));
  }, [member, open]);
}
