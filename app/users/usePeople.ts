import { useContext, useEffect, useMemo } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { CompanyUser, PendingInvite } from '#core/records/person.ts';
import { loadUsers } from '#core/services/members.ts';
import { takeLoaded } from '#core/store/takeLoaded.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { useCatchUp } from '#ui/hooks/useCatchUp.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { byNameAtLoad, nameMembers } from './list/memberOrder.ts';

interface People {
  /** In the order of their names, newcomers first. None until they are loaded. */
  readonly members: readonly CompanyUser[] | undefined;
  readonly invites: readonly PendingInvite[] | undefined;
  readonly failure: string | undefined;
  readonly reload: () => Promise<void>;
}

/** The people of the current company, as the whole application knows them, and those who were invited. */
export function usePeople(): People {
  const store = useContext(StoreContext)!;
  const companyId = useSelect('userData', (me) => me?.companyUser.company_id);
  const known = useSelect('company_users', (all) => all);
  const invites = useSelect('pending_invites', (all) => all);
  const { data, failure, reload } = useRequest(String(companyId ?? ''), async (signal) => {
    const { company_users, pending_invites } = store.now();
    const answer = await loadUsers(signal);
    if (!answer.success) return answer;
    const users = nameMembers(answer.users);
    if (!signal.aborted) {
      store.batch(() => {
        store.setItemFn('company_users', (now) => takeLoaded(users, now, company_users));
        store.setItemFn('pending_invites', (now) => takeLoaded(answer.pending_invites, now, pending_invites));
      });
    }
    return { ...answer, users };
  });
  useCatchUp(() => void reload(), { minHiddenTime: 0 }); // guests are invited on other pages, and no event tells of it

  const loaded = data?.users;
  const members = useMemo(() => {
    const own = known.filter(({ company_id }) => companyId === undefined || sameId(company_id, companyId));
    return loaded || own.length > 0 ? byNameAtLoad(own, loaded) : undefined;
  }, [known, loaded, companyId]);

  // Whoever joins the company, or as a guest its team, is told of at once, but not that their invitation is used up.
  const hasGuestJoined = useMemo(() => {
    const before = new Map(loaded?.map(({ id, user_role }) => [id, user_role]));
    const newcomers =
      loaded &&
      members?.filter(({ id, user_role }) => before.get(id) !== user_role).map(({ email }) => email.toLowerCase());
    return newcomers !== undefined && invites.some(({ email }) => newcomers.includes(email.toLowerCase()));
  }, [members, loaded, invites]);
  useEffect(() => void (hasGuestJoined && reload()), [hasGuestJoined, reload]);

  return { members, invites: data || invites.length > 0 ? invites : undefined, failure, reload };
}
