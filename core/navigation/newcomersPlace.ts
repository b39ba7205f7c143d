import { readStored, writeStored } from '../lib/storage.ts';
import { placeWithinApp } from './placeWithinApp.ts';
import { splitQuery } from './viewsInQuery.ts';

const STORED_AS = 'newcomersPlace';

/**
 * Remembers the task, chat, invitation or offered company whose link a visitor has followed, until somebody signs in here:
 * whoever has no account yet, or has forgotten the password, comes back by the link in a mail, in another tab.
 */
export function rememberForNewcomer(place: string): void {
  const within = placeWithinApp(place);
  if (!within) return;
  const { pathname, search } = new URL(within, location.origin);
  const { views } = splitQuery(search);
  const isWhole = /^\/(share\/task|claim)\//.test(pathname);
  const opened = isInvitation(within) ? within : isWhole ? pathname : views && `/?${views}`;
  if (opened) writeStored(STORED_AS, opened);
}

/** Whether a place is where somebody accepts an invitation, which its query names. */
export const isInvitation = (place: string) => /^\/accept-(guest-)?invite\?/.test(place);

/** Read it before the sign-in, which forgets it. */
export const newcomersPlace = () => readStored(STORED_AS);
