import { isWindowHeld } from '#core/navigation/isWindowHeld.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';

/** Asks what the browser would ask, whose question would come too late: the page couldn't stay as it was. */
export const mayLoseRest = async (confirmLabel: 'Sign out' | 'Change company' | 'Reload') =>
  !isWindowHeld() ||
  confirmed({
    title: 'Leave before all is saved?',
    message: "Something here isn't saved yet: a file, a change on its way, or a login that you began in the vault.",
    confirmLabel,
  });
