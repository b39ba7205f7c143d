import { useMemo } from 'react';
import type { CompanyUser } from '#core/records/person.ts';
import { useSelect } from '#core/store/useAppContext.ts';

/** Who can be given work: invited people have no name before they join. */
export function useActiveColleagues(): readonly CompanyUser[] {
  const people = useSelect('company_users', (all) => all);
  return useMemo(() => people.filter(({ status, name }) => status === 'active' && name), [people]);
}
