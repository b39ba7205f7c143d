import { useState, type KeyboardEvent } from 'react';
import { isComposing } from '../keyboard/isComposing.ts';

/**
 * Which of `count` options the arrow keys have reached, and the keys themselves: give `onKeyDown` to the search field or
 * to the list. Enter picks, in a list the space bar as well. Call `setHighlighted(first)` when the options change. A
 * `first` of -1 highlights none until an arrow key is pressed.
 */
export function useHighlight(count: number, pick: (position: number, event: KeyboardEvent) => void, first: 0 | -1 = 0) {
  const [reached, setHighlighted] = useState<number>(first);
  const highlighted = Math.min(Math.max(first, reached), count - 1);

  const onKeyDown = (event: KeyboardEvent) => {
    if (isComposing(event.nativeEvent)) return;
    const target = { ArrowDown: highlighted + 1, ArrowUp: highlighted - 1 }[event.key];
    const isPick = event.key === 'Enter' || (event.key === ' ' && !(event.target instanceof HTMLInputElement));
    if (target === undefined && !isPick) return;
    event.preventDefault();
    if (target !== undefined) setHighlighted(Math.max(first, Math.min(target, count - 1)));
    else if (highlighted >= 0 && !event.repeat) pick(highlighted, event); // a key still held from opening the list picks nothing
  };

  return { highlighted, setHighlighted, onKeyDown };
}
