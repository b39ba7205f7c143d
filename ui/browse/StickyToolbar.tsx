import { type ReactNode, useLayoutEffect, useRef } from 'react';

/**
 * The tools of a list, which stay in view below the page's top area. `--manage-toolbar-h` tells what stands beside them how
 * high they are, so that the headings of groups stop below them.
 */
export function StickyToolbar({ children }: { readonly children: ReactNode }) {
  const bar = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const { style } = bar.current!.parentElement!;
    const observer = new ResizeObserver(() =>
      style.setProperty('--manage-toolbar-h', `${bar.current?.offsetHeight ?? 0}px`),
    );
    observer.observe(bar.current!);
    return () => observer.disconnect();
  }, []);
  return (
    <div
      ref={bar}
      className="sticky top-(--app-top-offset) z-20 -mx-6 border-b border-line bg-canvas px-6 max-md:-mx-3 max-md:mb-2 max-md:px-3 low:static"
    >
      {children}
    </div>
  );
}
