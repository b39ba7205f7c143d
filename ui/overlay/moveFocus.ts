import type { KeyboardEvent } from 'react';

/** The arrow keys in a row of buttons or links, or in a grid of so many columns; Home and End lead to either end. */
export function moveFocus(event: KeyboardEvent<HTMLElement>, columns?: number): void {
  const stops = [...event.currentTarget.querySelectorAll<HTMLElement>('a, button')];
  const at = stops.indexOf(event.target as HTMLElement);
  const target = {
    ArrowRight: at + 1,
    ArrowLeft: at - 1,
    ArrowDown: columns && at + columns,
    ArrowUp: columns && at - columns,
    Home: 0,
    End: -1,
  }[event.key];
  if (target === undefined || at < 0) return;
  event.preventDefault();
  stops.at(target % stops.length)!.focus();
}
