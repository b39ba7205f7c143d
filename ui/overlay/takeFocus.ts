/** As `ref` of a button that comes in place of the fields one was in, or of a list that opens. */
export function takeFocus(element: HTMLElement | null): void {
  element?.focus({ preventScroll: true });
}
