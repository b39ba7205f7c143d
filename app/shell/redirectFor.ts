import { isOpenTo } from '#core/navigation/isOpenTo.ts';
import type { Places } from '#core/navigation/usePlaces.ts';
import { type Membership, roleOf } from '#core/session/role.ts';
import type { AppRoute } from '../routes.ts';
import { landingPath } from './landingPath.ts';

/** Where somebody is led who asks for a page that is not for them; nothing when they may stay. */
export function redirectFor(
  path: string,
  { isPublic }: Pick<AppRoute, 'isPublic'>,
  session: Membership | undefined,
  places: Pick<Places, 'hasPage'>,
): string | undefined {
  if (isPublic) return undefined;
  if (!session) return '/login';

  const landing = landingPath(session, places);
  if (path === '/') return landing === '/' ? undefined : landing;

  const role = roleOf(session);
  if (role === 'guest_user' && /^\/vault(\/|$)/i.test(path)) return '/403';
  if (isOpenTo(role, path)) return undefined;
  return path.toLowerCase().startsWith('/home') ? landing : '/403'; // the desktop's window opens everybody at /home
}
