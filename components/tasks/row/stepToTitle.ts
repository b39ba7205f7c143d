import type { KeyboardEvent } from 'react';

const titlesIn = (list: Element) => [...list.querySelectorAll<HTMLElement>('[data-task-title]')];

/** Puts the focus on the title of a task by its place in a list; says whether there is one. */
export function focusTitle(list: Element | null, place: number): boolean {
  const title = list ? titlesIn(list)[place] : undefined;
  title?.focus();
  return title !== undefined;
}

/**
 * For a list of tasks: the arrow keys lead from a title to the next one, wherever in its row the focus is. Fields and
 * menus keep their arrows. `onLeave` is for the way up from the first.
 */
export function stepToTitle(event: KeyboardEvent<HTMLElement>, onLeave?: () => void): void {
  const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
  const list = event.currentTarget;
  const target = event.target as Element;
  const row = target.closest('li');
  if (!step || event.defaultPrevented || !row || !list.contains(row) || target.matches('input, textarea, select'))
    return;
  event.preventDefault(); // the browser scrolls to the focused row by itself
  const place = titlesIn(list).findIndex((title) => row.contains(title)) + step;
  if (place < 0) onLeave?.();
  else focusTitle(list, place);
}
