import { NAV_MENU, NAV_MENU_GROUPS } from '#core/navigation/navMenu.ts';
import type { Places } from '#core/navigation/usePlaces.ts';
import { type Membership, roleOf } from '#core/session/role.ts';

/** Where the day of each role begins. */
const STARTS = { admin: '/user-tasks', user: '/my-tasks', guest_user: '/projects' } as const;

/** Where people begin: the start of their role, else the first page of their navigation that exists, else "/". */
export function landingPath(session: Membership, { hasPage }: Pick<Places, 'hasPage'>): string {
  const role = roleOf(session) ?? 'guest_user';
  const admits = ({ roles }: { readonly roles: readonly string[] }) => roles.includes(role);
  const groups = ['top', ...NAV_MENU_GROUPS.filter(admits).map(({ group }) => group)];
  const navigation = NAV_MENU.filter((entry) => admits(entry) && groups.includes(entry.group));
  return [STARTS[role], ...navigation.map(({ link }) => link)].find(hasPage) ?? '/';
}
