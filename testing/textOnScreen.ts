/** What an element says on the screen, without what only its printout says. */
export function textOnScreen(element: Element): string {
  const copy = element.cloneNode(true) as Element;
  for (const part of copy.querySelectorAll('.print-only')) part.remove();
  return copy.textContent;
}
