import { parsePath } from 'react-router';
import type { Membership } from '#core/session/role.ts';
import { preload } from '#ui/loading/onDemand.tsx';
import { routeAt } from './routeAt.ts';
import { redirectFor } from './shell/redirectFor.ts';

/** Fetches the code of the page that somebody gets to see at an address within the application. */
export function preloadPage(address: string, session: Membership | undefined): Promise<void> {
  const { pathname = '/' } = parsePath(address);
  const elsewhere = redirectFor(pathname, routeAt(pathname), session);
  return preload(routeAt(elsewhere ?? pathname).load);
}
