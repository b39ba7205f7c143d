/**
 * The `ref` of a button that goes once it has done its work, or of what goes with all its buttons. Whoever pressed it by the
 * keyboard stays in the list or the dialog around it.
 */
export function passFocusOn(leaving: HTMLElement | null) {
  const around = leaving?.parentElement?.closest<HTMLElement>('[tabindex]');
  return () => {
    if (leaving?.contains(document.activeElement)) around?.focus({ preventScroll: true });
  };
}
