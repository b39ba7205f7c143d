import { type RefObject, useLayoutEffect, useRef } from 'react';

/** A disabled button loses the focus, and the keys would go to the page below: `area` holds it while it is busy. */
export function useBusyFocus(area: RefObject<HTMLElement | null>, isBusy: boolean): void {
  const inside = useRef<Element>(null);
  useLayoutEffect(() => {
    const element = area.current!;
    if (isBusy) {
      inside.current = document.activeElement;
      element.focus({ preventScroll: true });
    } else if (document.activeElement === element && inside.current instanceof HTMLElement) {
      inside.current.focus({ preventScroll: true });
    }
  }, [area, isBusy]);
}
