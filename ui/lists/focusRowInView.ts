/** For a bar that goes away with its focus. The keyboard goes on with the rows in view, not with those drawn above them. */
export function focusRowInView(): void {
  if (document.activeElement !== document.body) return;
  const boxes = [...document.querySelectorAll<HTMLElement>('tbody input[type="checkbox"]')];
  const isBelowHeader = (box: HTMLElement) => box.getBoundingClientRect().top > window.innerHeight / 4;
  boxes.find(isBelowHeader)?.focus({ preventScroll: true });
}
