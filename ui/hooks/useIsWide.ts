import { useCallback, useState } from 'react';

/** Pixels below which a header and the composer leave no room for messages, as in a zoomed window. */
const LOW = 480;

/** Whether an element has room for two columns, which need so many pixels; known before it is first painted. */
export function useIsWide(least: number) {
  const [isWide, setIsWide] = useState(true);
  const measured = useCallback(
    (element: HTMLElement | null) => {
      if (!element) return undefined;
      const measure = () => setIsWide(element.clientWidth >= least && element.clientHeight > LOW);
      measure();
      const observer = new ResizeObserver(measure);
      observer.observe(element);
      return () => observer.disconnect();
    },
    [least],
  );
  return { isWide, measured };
}
