import { useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { debounce, type Debounced, type DebounceOptions } from './debounce.ts';

/**
 * For work that waits until someone has stopped typing: stays the same function while `wait` does, and runs the
 * callback of the latest rendering. A waiting call goes with the component. Only the first rendering's options count.
 */
export function useDebouncedCallback<Args extends readonly unknown[]>(
  callback: (...args: Args) => unknown,
  wait = 300,
  options?: DebounceOptions,
): Debounced<Args> {
  const latest = useRef(callback);
  useLayoutEffect(() => {
    latest.current = callback;
  });
  const [firstOptions] = useState(options);
  const debounced = useMemo(
    // oxlint-disable-next-line react/refs -- read when a burst ends, never while drawing
    () => debounce((...args: Args) => latest.current(...args), wait, firstOptions),
    [wait, firstOptions],
  );
  useEffect(() => debounced.cancel, [debounced]);
  return debounced;
}
