import { useCallback, useLayoutEffect, useRef } from 'react';

/** A function that stays the same while it always does what the latest one does: for what memoised components are given. */
export function useSteadyCallback<Args extends readonly unknown[], Result>(
  callback: (...args: Args) => Result,
): (...args: Args) => Result {
  const latest = useRef(callback);
  useLayoutEffect(() => void (latest.current = callback));
  return useCallback((...args) => latest.current(...args), []);
}
