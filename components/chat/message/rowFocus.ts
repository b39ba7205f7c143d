import type { KeyboardEvent } from 'react';

/** For the element of a message: the Tab key leads to the newest one, the arrow keys from there to the others. */
export const rowFocus = (isLast: boolean) => ({ tabIndex: isLast ? 0 : -1, onKeyDown: moveToNeighbour });

function moveToNeighbour(event: KeyboardEvent<HTMLElement>): void {
  const row = event.currentTarget;
  const step = { ArrowUp: -1, ArrowDown: 1 }[event.key];
  if (!step || event.target !== row) return;
  const rows = [...(row.closest('ul')?.querySelectorAll<HTMLElement>('[id^="msg-"]') ?? [])];
  const neighbour = rows[rows.indexOf(row) + step];
  if (!neighbour) return;
  event.preventDefault();
  neighbour.focus();
}
