import { type ReactNode, useLayoutEffect, useRef } from 'react';

/** The area that stays at the top of every page, unless the window is low. `--app-top-offset` tells the rest of the page its height. */
export function StickyTopBar({ children }: { readonly children: ReactNode }) {
  const bar = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const { current } = bar;
    if (!current) return;
    const page = document.documentElement;
    // Tells the first height as well, before the page is painted.
    const observer = new ResizeObserver(() => {
      const height = `${current.offsetHeight}px`;
      // Every element would be styled again, so the usual height stands in the styles.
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
