/**
 * The `ref` of a button that goes once it has done its work. Whoever pressed it by the keyboard stays in the list or the
 * dialog around it.
 */
export function passFocusOn(button: HTMLButtonElement | null) {
  const around = button?.parentElement?.closest<HTMLElement>('[tabindex]');
  return () => {
    if (document.activeElement === button) around?.focus({ preventScroll: true });
  };
}
