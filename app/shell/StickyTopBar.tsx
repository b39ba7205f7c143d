import { type ReactNode, useLayoutEffect, useRef } from 'react';

/** The area that stays at the top of every page, unless the window is low. `--app-top-offset` tells the rest of the page its height. */
export function StickyTopBar({ children }: { readonly children: ReactNode }) {
  const bar = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const { current } = bar;
    if (!current) return;
    const page = document.documentElement;
    // Also runs for the first height, before the page is painted.
    const observer = new ResizeObserver(() => {
      const height = `${current.offsetHeight}px`;
      // Setting a variable restyles every element, so the usual height is the default in the styles.
      if (getComputedStyle(page).getPropertyValue('--app-top-offset') === height) return;
      page.style.setProperty('--app-top-offset', height);
    });
    observer.observe(current);
    return () => observer.disconnect();
  }, []);
  return (
    <div ref={bar} className="sticky top-0 z-50 low:relative">
      {children}
    </div>
  );
}
