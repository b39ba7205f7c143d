/** An invoice's document as it leaves the application: without what belongs to the screen alone. */
export function copyPaper(paper: HTMLElement): HTMLElement {
  const copy = paper.cloneNode(true) as HTMLElement;
  for (const part of copy.querySelectorAll('.no-print')) part.remove();
  return copy;
}
