import { dropHeldEnter } from '../keyboard/dropHeldEnter.ts';
import { holds, isClosed, openerOf } from './openers.ts';

/**
 * For a dialog or a menu that goes away: the focus returns to what opened it, unless it has moved on. Where that is
 * gone as well ("Delete" of a menu, "Cancel" of a form, which asked first), it returns to what had opened the layer around it.
 */
export function giveFocusBack(layer: Element): void {
  const now = document.activeElement;
  if (now !== document.body && !holds(layer, now)) return;
  let target = openerOf(layer);
  while (target && isClosed(target)) target = openerOf(target);
  if (!(target instanceof HTMLElement)) return;
  target.focus({ preventScroll: true });
  dropUntilReleased(target);
}

/** The Enter that closed the layer would open it again. */
function dropUntilReleased(element: HTMLElement): void {
  const released = new AbortController();
  const { signal } = released;
  element.addEventListener('keydown', dropHeldEnter, { signal });
  for (const end of ['keyup', 'blur']) element.addEventListener(end, () => released.abort(), { signal });
}
