import { type RefObject, useEffect, useState } from 'react';

/** Whether an element has been in view, or close to it. Two weeks of cards need not be drawn to show some days. */
export function useHasBeenNear(element: RefObject<HTMLElement | null>, isInView: boolean): boolean {
  const [hasBeen, setHasBeen] = useState(isInView);
  useEffect(() => {
    if (hasBeen) return;
    const options = { rootMargin: '0px 500px' };
    const observer = new IntersectionObserver(
      (reports) => reports.some(({ isIntersecting }) => isIntersecting) && setHasBeen(true),
      options,
    );
    observer.observe(element.current!);
    return () => observer.disconnect();
  }, [element, hasBeen]);
  return hasBeen;
}
