import { useCallback, useState } from 'react';

/** Pixels above which the details of something and its chat stand side by side. */
const NARROW = 640;

/** Pixels below which a header and the composer leave no room for messages, as in a zoomed window. */
const LOW = 480;

/** Whether an element has room for two columns; known before it is first painted. */
export function useIsWide() {
  const [isWide, setIsWide] = useState(true);
  const measured = useCallback((element: HTMLElement | null) => {
    if (!element) return undefined;
    const measure = () => setIsWide(element.clientWidth > NARROW && element.clientHeight > LOW);
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(element);
    return () => observer.disconnect();
  }, []);
  return { isWide, measured };
}
