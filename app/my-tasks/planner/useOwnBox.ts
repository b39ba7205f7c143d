import { type RefObject, useLayoutEffect, useState } from 'react';

/** What a list scrolls in, null until that is known: its own box, or none where it scrolls with the page for lack of room. */
export function useOwnBox(list: RefObject<HTMLElement | null>): HTMLElement | null | undefined {
  const [box, setBox] = useState<HTMLElement | null | undefined>(null);
  useLayoutEffect(() => {
    const element = list.current!;
    const look = () => setBox(getComputedStyle(element).overflowY === 'visible' ? undefined : element);
    look();
    const observer = new ResizeObserver(look);
    observer.observe(element);
    return () => observer.disconnect();
  }, [list]);
  return box;
}
