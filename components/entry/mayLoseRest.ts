import { whenSaved } from '#core/navigation/holdWindowFor.ts';
import { isWindowHeld } from '#core/navigation/isWindowHeld.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';

/** Milliseconds in which nearly all that is being saved has its answer: nobody is asked about that. */
const MOMENT = 3000;

/** Asks what the browser would ask, whose question would come too late: the page couldn't stay as it was. */
export async function mayLoseRest(confirmLabel: 'Sign out' | 'Change company' | 'Reload'): Promise<boolean> {
  if (isWindowHeld()) await whenSaved(MOMENT);
  if (!isWindowHeld()) return true;
  return confirmed({
    title: 'Leave before all is saved?',
    message: "Something here isn't saved yet: a file, a change on its way, or a login that you began in the vault.",
    confirmLabel,
  });
}
