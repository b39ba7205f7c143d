import { NAV_MENU } from '#core/navigation/navMenu.ts';
import type { Places } from '#core/navigation/usePlaces.ts';
import { type Membership, roleOf } from '#core/session/role.ts';

/** Where the day of each role begins. */
const STARTS = { admin: '/user-tasks', user: '/my-tasks', guest_user: '/projects' } as const;

/** Where people begin: the start of their role, else the first page of their navigation that exists, else "/". */
export function landingPath(session: Membership, { hasPage }: Pick<Places, 'hasPage'>): string {
  const role = roleOf(session) ?? 'guest_user';
  const navigation = NAV_MENU.filter(({ roles }) => roles.includes(role)).map(({ link }) => link);
  return [STARTS[role], ...navigation].find(hasPage) ?? '/';
}
