import { useEffect } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { onSavedElsewhere } from '#core/preferences/saveSetting.ts';
import { loadUsers } from '#core/services/members.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';

/** Nobody is told of it by the server. */
export const REVIEW_CYCLE = { kind: 'review cycle' };

/** Looks up what the person has changed of themselves in another window, or on another machine. */
export function useNewestMember(): void {
  const { getItem, updateItem } = useAppContext();
  const look = useSteadyCallback(async () => {
    const answer = await loadUsers();
    const own = answer.success && answer.users.find(({ id }) => sameId(id, getItem('userData')?.companyUser?.id));
    if (own) updateItem('company_users', own); // the session follows
  });
  useRefetchOnReturn(() => void look());
  useEffect(() => onSavedElsewhere(REVIEW_CYCLE, () => void look()), [look]);
}
