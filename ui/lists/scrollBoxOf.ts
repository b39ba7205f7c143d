/** The box that an element scrolls in, for a `LongList` there; none for the window. */
export function scrollBoxOf(element: Element): HTMLElement | undefined {
  for (let around = element.parentElement; around; around = around.parentElement) {
    if (/auto|scroll/.test(getComputedStyle(around).overflowY)) return around;
  }
  return undefined;
}
