import { restUrl } from '#core/api/restUrl.ts';
import type { SignInIntent } from '#core/navigation/placeAfterSignIn.ts';

const LEFT_FOR_GOOGLE = 'leftForGoogle';

/** Leaves the page for Google, which sends the person back with a session in the address. */
export function leaveForGoogle(intent: SignInIntent): void {
  sessionStorage.setItem(LEFT_FOR_GOOGLE, JSON.stringify(intent));
  location.assign(restUrl('google_oauth'));
}

/** For somebody who is here again without having signed in there. */
export function forgetGoogle(): void {
  sessionStorage.removeItem(LEFT_FOR_GOOGLE);
}

/**
 * What the person had asked for, if it was this tab that left for Google: the session or token in its address is then their
 * own. Counts once, since a stranger may have written any other address.
 */
export function returnFromGoogle(): SignInIntent | undefined {
  const intent = sessionStorage.getItem(LEFT_FOR_GOOGLE);
  forgetGoogle();
  const isCopy = Boolean(window.opener); // a tab begins with a copy of what the one that opened it keeps
  return intent === null || isCopy ? undefined : (JSON.parse(intent) as SignInIntent);
}
