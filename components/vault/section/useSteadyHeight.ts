import { useLayoutEffect, useRef } from 'react';

/** For a box whose content is replaced: while the next one loads it stays as high as it was, and so does what lies above. */
export function useSteadyHeight(isLoading: boolean) {
  const box = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    if (isLoading) return;
    const element = box.current!;
    let height = 0;
    const observer = new ResizeObserver(() => void (height = element.offsetHeight));
    observer.observe(element);
    element.style.minHeight = '';
    return () => {
      observer.disconnect();
      element.style.minHeight = `${height}px`;
    };
  }, [isLoading]);
  return box;
}
