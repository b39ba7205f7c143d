import { useCallback, useContext, useLayoutEffect, useRef } from 'react';
import { FadingMs } from './FadeOut.tsx';

/** Tells what ends later whether the dialog around it is still open. */
export function useIsOpen(): () => boolean {
  const isOpen = useContext(FadingMs) === undefined;
  const latest = useRef(isOpen);
  useLayoutEffect(() => {
    latest.current = isOpen;
    return () => void (latest.current = false);
  }, [isOpen]);
  return useCallback(() => latest.current, []);
}
