import { isWindowHeld } from '#core/navigation/isWindowHeld.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';

/** Asks what the browser would ask, whose question would come too late: the page couldn't stay as it was. */
export const mayLoseRest = async (confirmLabel: 'Sign out' | 'Change company' | 'Reload') =>
  !isWindowHeld() ||
  confirmed({
    title: 'Leave before all is saved?',
    message: "A file here isn't sent yet, or a change is still being saved.",
    confirmLabel,
  });
