import { isOpenTo } from '#core/navigation/isOpenTo.ts';
import { type Membership, roleOf } from '#core/session/role.ts';
import type { AppRoute } from '../routes.ts';
import { landingPath } from './landingPath.ts';

/** Where somebody is led who asks for a page that is not for them; nothing when they may stay. */
export function redirectFor(
  path: string,
  { isPublic }: Pick<AppRoute, 'isPublic'>,
  session: Membership | undefined,
): string | undefined {
  if (isPublic) return undefined;
  if (!session) return '/login';

  const landing = landingPath(session);
  if (path === '/') return landing;

  const role = roleOf(session);
  if (role === 'guest_user' && /^\/vault(\/|$)/i.test(path)) return '/403';
  if (isOpenTo(role, path)) return undefined;
  return path.toLowerCase().startsWith('/home') ? landing : '/403'; // the desktop's window opens everybody at /home
}
