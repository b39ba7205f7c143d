import { useMemo } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { isGuest } from '../../people/isGuest.ts';
import { useIsGuest } from '../../people/useIsGuest.ts';

/** Guests delete only the tasks that are theirs, and make no guest the owner of one: they could delete it then. */
export function useTaskRights() {
  const isLimited = useIsGuest();
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  return useMemo(
    () => ({
      mayDelete: ({ owner }: Pick<Task, 'owner'>): boolean => !isLimited || sameId(owner, me),
      mayOwn: (person: Pick<CompanyUser, 'user_role' | 'is_client_user'>): boolean => !isLimited || !isGuest(person),
    }),
    [isLimited, me],
  );
}
