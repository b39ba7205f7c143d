import { useEffect, type RefObject } from 'react';
import { holds } from './openers.ts';

type ElementRef = RefObject<Element | null>;

/**
 * Calls back on every press of a mouse button outside `watched`, except on `ignored` (the button that opens it, say). A
 * menu or dialog that was opened from inside belongs to it, wherever it lies in the page.
 */
export function useClickOutside(
  watched: ElementRef,
  callback: (event: MouseEvent) => void,
  ignored?: ElementRef,
): void {
  useEffect(() => {
    const onPress = (event: MouseEvent) => {
      const target = event.target as Element;
      if (!watched.current || holds(watched.current, target) || ignored?.current?.contains(target)) return;
      callback(event);
    };
    // In the capture phase, before a handler can stop the event or take the pressed element out of the page.
    document.addEventListener('mousedown', onPress, true);
    return () => document.removeEventListener('mousedown', onPress, true);
  }, [watched, callback, ignored]);
}
