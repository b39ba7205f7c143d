/** As `ref` of a button that comes in place of the fields one was in. */
export function takeFocus(button: HTMLButtonElement | null): void {
  button?.focus({ preventScroll: true });
}
