import { restUrl } from '#core/api/restUrl.ts';
import type { EntryWay } from './useEnter.ts';

const LEFT_FOR_GOOGLE = 'leftForGoogle';

/** Leaves the page for Google, which sends the person back with a session in the address. */
export function leaveForGoogle(way: EntryWay): void {
  sessionStorage.setItem(LEFT_FOR_GOOGLE, JSON.stringify(way));
  location.assign(restUrl('google_oauth'));
}

/** For somebody who is here again without having signed in there. */
export function forgetGoogle(): void {
  sessionStorage.removeItem(LEFT_FOR_GOOGLE);
}

/**
 * How to go on, if it was this tab that left for Google; then the session or token in its address is the person's own. It
 * counts once: any other address may have been written by a stranger.
 */
export function returnFromGoogle(): EntryWay | undefined {
  const way = sessionStorage.getItem(LEFT_FOR_GOOGLE);
  forgetGoogle();
  return way === null ? undefined : (JSON.parse(way) as EntryWay);
}
