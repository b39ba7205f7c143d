import { restUrl } from '#core/api/restUrl.ts';
import type { SignInIntent } from '#core/navigation/placeAfterSignIn.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { STORAGE_REFUSED } from './storageRefused.ts';

const LEFT_FOR_GOOGLE = 'leftForGoogle';

/** Leaves the page for Google, which sends the person back with a session in the address. */
export function leaveForGoogle(intent: SignInIntent): void {
  try {
    sessionStorage.setItem(LEFT_FOR_GOOGLE, JSON.stringify(intent));
  } catch {
    return toastError(STORAGE_REFUSED);
  }
  location.assign(restUrl('google_oauth'));
}

/** For somebody who is here again without having signed in there. */
export function forgetGoogle(): void {
  try {
    sessionStorage.removeItem(LEFT_FOR_GOOGLE);
  } catch {
    // Storage is refused, so nothing is in it.
  }
}

/**
 * What the person had asked for, if it was this tab that left for Google: the session or token in its address is then their
 * own. Counts once, since a stranger may have written any other address.
 */
export function returnFromGoogle(): SignInIntent | undefined {
  const intent = readIntent();
  forgetGoogle();
  const isCopy = Boolean(window.opener); // a tab begins with a copy of what the one that opened it keeps
  return intent === null || isCopy ? undefined : (JSON.parse(intent) as SignInIntent);
}

function readIntent(): string | null {
  try {
    return sessionStorage.getItem(LEFT_FOR_GOOGLE);
  } catch {
    return null;
  }
}
