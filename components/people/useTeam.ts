/*
 * Narrows the active colleagues to those who aren't guests and whose company id matches the
 * viewer's, and keeps the same array until the colleagues or that id change.
 */
import { useMemo } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { isGuest } from './isGuest.ts';
import { useActiveColleagues } from './useActiveColleagues.ts';

/** The active people of the viewer's own company. */
export function useTeam(): readonly CompanyUser[] {
  const colleagues = useActiveColleagues();
  const companyId = useSelect('userData', (me) => me?.companyUser.company_id);
  return useMemo(
    () => colleagues.filter((person) => !isGuest(person) && sameId(person.company_id, companyId)),
    [colleagues, companyId],
  );
}
