import { type ReactNode, useEffect, useRef } from 'react';
import { FailureNotice } from './FailureNotice.tsx';
import type { MoreState } from './usePages.ts';

interface MoreRowsProps {
  /** What `usePages` gave; nothing after the last page. */
  readonly more: MoreState | undefined;
  /** A row or two that are on their way. */
  readonly skeleton: ReactNode;
  /** Where the screen has words of its own for a failure. */
  readonly failureText?: string;
  /** Of the notice of a failure. */
  readonly className?: string;
}

/** Stands below the last row of a list, and loads the next page shortly before it comes into view. */
export function MoreRows({ more, skeleton, failureText, className }: MoreRowsProps) {
  const end = useRef<HTMLDivElement>(null);
  const { isLoading, failure, isReady, load } = more ?? {};

  // Looks anew after each page: a high window may show all of it, and then nobody scrolls. A busy browser reports several
  // moments at once, the last of which holds.
  useEffect(() => {
    if (!isReady || !load) return;
    const observer = new IntersectionObserver((reports) => reports.at(-1)!.isIntersecting && void load());
    observer.observe(end.current!);
    return () => observer.disconnect();
  }, [isReady, load]);

  return (
    <div className="relative">
      {/* It reaches up into the list, so that it is in view before the end is, whatever scrolls. */}
      <div ref={end} className="pointer-events-none absolute bottom-0 h-75 w-px" />
      {failure !== undefined ? (
        <FailureNotice className={className} onRetry={load}>
          {failureText ?? failure}
        </FailureNotice>
      ) : (
        isLoading && <div aria-busy="true">{skeleton}</div>
      )}
    </div>
  );
}
