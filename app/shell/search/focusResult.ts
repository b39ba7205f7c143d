/** Puts the focus on the title of a result by its place in the list; says whether there is one. */
export function focusResult(list: Element | null, place: number): boolean {
  const title = list?.querySelectorAll<HTMLElement>('[data-result]')[place];
  title?.focus();
  return title !== undefined;
}
