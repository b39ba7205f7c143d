import type { UserData } from '../records/person.ts';
import { isStoredFor } from '../session/session.ts';

/** Where a person goes on who is about to sign in: to `redirect`, else to where they were last, else to the start. */
export function placeAfterSignIn(session: UserData, redirect: string | null = null): string {
  const last = isStoredFor(session) ? localStorage.getItem('lastURL') : null;
  return placeWithinApp(redirect) ?? placeWithinApp(last) ?? '/';
}

/** Links from outside carry such places, so nothing that could lead to another server is followed. */
function placeWithinApp(place: string | null): string | undefined {
  if (!place?.startsWith('/') || !URL.canParse(place, location.origin)) return undefined;
  // Judged as the browser reads it: it drops tabs, takes "\" for "/" and resolves dots.
  const { origin, pathname, search, hash } = new URL(place, location.origin);
  return origin === location.origin && !pathname.startsWith('//') ? pathname + search + hash : undefined;
}
