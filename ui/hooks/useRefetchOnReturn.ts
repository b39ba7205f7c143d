import { useEffect, useEffectEvent } from 'react';
import { present } from '#core/lib/clock.ts';

interface RefetchOptions {
  /** Milliseconds. */
  readonly minHiddenTime?: number;
  readonly enabled?: boolean;
}

/** Calls back when someone returns to the page or its window after a while, to catch up with what happened meanwhile. */
export function useRefetchOnReturn(
  callback: () => void,
  { minHiddenTime = 30_000, enabled = true }: RefetchOptions = {},
): void {
  const refetch = useEffectEvent(callback);
  useEffect(() => {
    if (!enabled) return;
    let hiddenAt: number | undefined;
    let blurredAt: number | undefined;
    const isLongAgo = (time: number | undefined) => time !== undefined && present() - time >= minHiddenTime;

    const onVisibilityChange = () => {
      const isReturn = !document.hidden && isLongAgo(hiddenAt);
      hiddenAt = document.hidden ? present() : undefined;
      if (!isReturn) return;
      blurredAt = undefined; // the window's focus comes next: one return, one call
      refetch();
    };
    const onBlur = () => {
      blurredAt = present();
    };
    const onFocus = () => {
      const isReturn = hiddenAt === undefined && isLongAgo(blurredAt);
      blurredAt = undefined;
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
