/*
 * Times how long the page was hidden and how long its window was without focus, and calls back on
 * a return once either reaches the minimum. The two stopwatches are shared by the listeners, so
 * that a return which raises both events leads to one call.
 */
import { useEffect, useEffectEvent } from 'react';
import { startStopwatch } from '#core/lib/clock.ts';

export interface RefetchOptions {
  /** Milliseconds. */
  readonly minHiddenTime?: number;
  readonly enabled?: boolean;
}

/** Calls back when someone returns to the page or its window after a while, to catch up with what happened meanwhile. */
export function useRefetchOnReturn(
  callback: () => void,
  { minHiddenTime = 30_000, enabled = true }: RefetchOptions = {},
): void {
  // Lets the listeners run the callback of the latest rendering without being registered anew for
  // each one, which would lose the running stopwatches.
  const refetch = useEffectEvent(callback);
  useEffect(() => {
    if (!enabled) return;
    let sinceHidden: (() => number) | undefined;
    let sinceBlurred: (() => number) | undefined;
    const isLongAgo = (since: (() => number) | undefined) => since !== undefined && since() >= minHiddenTime;

    const onVisibilityChange = () => {
      // Judged before the next line replaces the stopwatch. After a short hiding `sinceBlurred` is
      // kept, so the focus that follows can still count the longer time.
      const isReturn = !document.hidden && isLongAgo(sinceHidden);
      sinceHidden = document.hidden ? startStopwatch() : undefined;
      if (!isReturn) return;
      sinceBlurred = undefined; // the window's focus comes next: one return, one call
      refetch();
    };
    const onBlur = () => {
      sinceBlurred = startStopwatch();
    };
    const onFocus = () => {
      // A focus that arrives while the page still counts as hidden is left to the visibility
      // event, which then makes the call.
      const isReturn = sinceHidden === undefined && isLongAgo(sinceBlurred);
      sinceBlurred = undefined;
      if (isReturn) refetch();
    };

    document.addEventListener('visibilitychange', onVisibilityChange);
    window.addEventListener('blur', onBlur);
    window.addEventListener('focus', onFocus);
    return () => {
      document.removeEventListener('visibilitychange', onVisibilityChange);
      window.removeEventListener('blur', onBlur);
      window.removeEventListener('focus', onFocus);
    };
  }, [minHiddenTime, enabled]);
}
