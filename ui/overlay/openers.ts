/** What opened each layer (a dialog, a menu): the layer itself lies elsewhere in the page. */
const openers = new WeakMap<Element, Element | null>();

/** What openers stood in, for those that have been taken out of the page meanwhile: a dialog, else what can have the focus. */
const frames = new WeakMap<Element, Element>();

export function rememberOpener(layer: Element, opener: Element | null): void {
  openers.set(layer, opener);
  const frame = opener?.closest('[role="dialog"]') ?? opener?.parentElement?.closest('[tabindex="-1"]');
  if (frame) frames.set(opener!, frame);
}

/** What opened the layer that `element` is or lies in; kept for layers that are gone, too. */
export function openerOf(element: Element): Element | null {
  for (let around: Element | null = element; around; around = around.parentElement) {
    const opener = openers.get(around);
    if (opener) return opener;
  }
  return element.isConnected ? null : (frames.get(element) ?? null);
}

/** Whether `target` lies in `element`, or in a layer that was opened from there. */
export function holds(element: Element, target: Element | null): boolean {
  for (let at = target; at; at = openerOf(at)) if (element.contains(at)) return true;
  return false;
}

/** Whether `element` lies in a layer that stands within `area`, as the form of a row does that is drawn below it. */
export function isInLayerWithin(area: Element, element: Element): boolean {
  for (let around: Element | null = element; around && around !== area; around = around.parentElement) {
    if (openers.has(around)) return true;
  }
  return false;
}

/** Whether the layer that `element` lies in has been closed. It may still be fading out. */
export function isClosed(element: Element): boolean {
  if (!element.isConnected) return true;
  for (let around: Element | null = element; around; around = around.parentElement) {
    if (openers.has(around) && around.hasAttribute('inert')) return true;
  }
  return false;
}
