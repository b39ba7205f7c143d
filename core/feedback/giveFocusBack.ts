/** The openers of layers that are gone. */
const openers = new WeakMap<Element, Element | null>();

/**
 * For a dialog or a menu that goes away: the focus returns to what opened it, unless it has moved on. A layer above
 * may have been opened from inside this one ("Delete" of a menu asks first); closing later, it returns the focus here.
 */
export function giveFocusBack(layer: Element, opener: Element | null): void {
  openers.set(layer, opener);
  const now = document.activeElement;
  if (now !== document.body && !layer.contains(now)) return;
  let target = opener;
  while (target && !target.isConnected) target = openerAround(target);
  if (target instanceof HTMLElement) target.focus({ preventScroll: true });
}

function openerAround(element: Element): Element | null {
  for (let around = element.parentElement; around; around = around.parentElement) {
    const opener = openers.get(around);
    if (opener) return opener;
  }
  return null;
}
