import { useCallback, useEffect, useRef } from 'react';

/**
 * Drops late answers. Call the function before a request: what it returns says, when the answer arrives, whether no
 * newer request was begun and the component is still there.
 *
 *     const isLatest = begin();
 *     const answer = await load(filter);
 *     if (!isLatest()) return;
 */
export function useLatest(): () => () => boolean {
  const last = useRef(0);
  useEffect(() => () => void last.current++, []);
  return useCallback(() => {
    const own = ++last.current;
    return () => own === last.current;
  }, []);
}
