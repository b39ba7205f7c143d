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
  if (target instanceof HTMLElement) target.focus({ preventScroll: true });
}
