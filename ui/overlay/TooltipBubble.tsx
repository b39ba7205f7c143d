import { useLayoutEffect, useRef, type MouseEvent, type ReactNode, type RefObject } from 'react';
import { createPortal } from 'react-dom';

const GAP = 6;
const GAP_BELOW = 4;
const EDGE = 8;

interface TooltipBubbleProps {
  readonly anchor: RefObject<Element | null>;
  readonly text: ReactNode;
  /** Replaces the look, not the place. */
  readonly className?: string;
  /** Under the anchor and on one line, as the names of people stand. */
  readonly isBelow?: boolean;
}

/** Whether a press opens or drags something, which the tooltip would cover. A finger's tap on mere text only shows it. */
export const isOnControl = ({ target }: MouseEvent) =>
  (target as Element).closest('button, a, [draggable="true"]') !== null;

/** The bubble of a tooltip: centred above or below its anchor, and staying there when lists scroll. */
export function TooltipBubble({ anchor, text, className = 'tlm-tip', isBelow = false }: TooltipBubbleProps) {
  const bubble = useRef<HTMLDivElement>(null);

  useLayoutEffect(() => {
    const place = () => {
      if (!anchor.current || !bubble.current) return;
      const on = anchor.current.getBoundingClientRect();
      const { offsetWidth: width, offsetHeight: height, style } = bubble.current;
      const middle = on.left + on.width / 2;
      const above = on.top - GAP;
      const below = on.bottom + (isBelow ? GAP_BELOW : GAP) + height;
      // Moved as far as it takes to be seen whole, and to the other side where there is no room on its own.
      const rightmost = window.innerWidth - EDGE - width / 2;
      style.left = `${Math.max(Math.min(middle, rightmost), EDGE + width / 2)}px`;
      const goesBelow = isBelow ? below <= window.innerHeight : above < height;
      style.top = `${goesBelow ? below : above}px`;
    };
    place();
    window.addEventListener('scroll', place, true); // the capture phase hears the lists inside the page as well
    window.addEventListener('resize', place);
    return () => {
      window.removeEventListener('scroll', place, true);
      window.removeEventListener('resize', place);
    };
  }, [anchor, text, isBelow]);

  return createPortal(
    <div
      ref={bubble}
      role="tooltip"
      className={`${className} ${isBelow ? 'is-below' : ''} pointer-events-none fixed z-[100001] w-max -translate-x-1/2 -translate-y-full`}
    >
      {text}
    </div>,
    document.body,
  );
}
