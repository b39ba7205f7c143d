import { useState, type KeyboardEvent } from 'react';
import { isComposing } from '../overlay/useEscape.ts';

/**
 * Which of `count` options the arrow keys have reached (-1 when there is none), and the keys themselves: give
 * `onKeyDown` to the search field or to the list. Enter picks, in a list the space bar as well. Go back to the first
 * option, `setHighlighted(0)`, when the options change.
 */
export function useHighlight(count: number, pick: (position: number, event: KeyboardEvent) => void) {
  const [reached, setHighlighted] = useState(0);
  const highlighted = Math.min(reached, count - 1);

  const onKeyDown = (event: KeyboardEvent) => {
    if (isComposing(event.nativeEvent)) return;
    const target = { ArrowDown: highlighted + 1, ArrowUp: highlighted - 1 }[event.key];
    const isPick = event.key === 'Enter' || (event.key === ' ' && !(event.target instanceof HTMLInputElement));
    if (target === undefined && !isPick) return;
    event.preventDefault();
    if (target !== undefined) setHighlighted(Math.max(0, Math.min(target, count - 1)));
    else if (count > 0 && !event.repeat) pick(highlighted, event); // a key still held from opening the list picks nothing
  };

  return { highlighted, setHighlighted, onKeyDown };
}
