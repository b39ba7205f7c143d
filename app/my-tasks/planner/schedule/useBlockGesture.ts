import { type PointerEvent as PointerPress, type RefObject, useEffect, useRef, useState } from 'react';
import type { TimeBlock } from '#core/records/planning.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';

/** Pixels. What moves less was a click. */
const SLACK = 4;
const SCROLL_EVERY_MS = 16;

/** A block in the person's hand. */
interface Held {
  /** As the list has it; none for a new one. */
  readonly former?: TimeBlock;
  /** None until a new one is long enough. */
  readonly changed?: TimeBlock;
}

/** The minute of the day under a pointer: the grid has one pixel for each. */
export const pointerMinutes = ({ clientY }: { readonly clientY: number }, grid: Element) =>
  clientY - grid.getBoundingClientRect().top;

/**
 * Draws, moves and stretches blocks with the mouse. `onDone` gets the former and the changed block once it is let go;
 * Escape leaves everything as it was. Fingers scroll the day instead.
 */
export function useBlockGesture(
  grid: RefObject<HTMLElement | null>,
  onDone: (former: TimeBlock | undefined, changed: TimeBlock) => void,
) {
  const [held, setHeld] = useState<Held>();
  const done = useSteadyCallback(onDone);
  const running = useRef<AbortController>(undefined);
  const hasMoved = useRef(false);
  useEffect(() => () => running.current?.abort(), []);

  /** `shape` makes the block for the minute under the pointer, out of the one before. */
  const begin = (
    press: PointerPress,
    former: TimeBlock | undefined,
    shape: (minute: number, before: TimeBlock | undefined) => TimeBlock | undefined,
  ): void => {
    hasMoved.current = false;
    if (press.button !== 0 || press.pointerType === 'touch') return;
    running.current?.abort();
    const gesture = new AbortController();
    running.current = gesture;
    const { signal } = gesture;
    let changed: TimeBlock | undefined;
    let pointer: { readonly clientY: number } = press;

    const follow = () => {
      changed = shape(pointerMinutes(pointer, grid.current!), changed ?? former) ?? changed;
      setHeld({ former, changed });
    };
    const end = (isKept: boolean) => {
      gesture.abort();
      if (isKept && changed) done(former, changed);
      setHeld(undefined);
      setTimeout(() => void (hasMoved.current = false)); // after the click that ends it
    };

    window.addEventListener(
      'pointermove',
      (move) => {
        if (!hasMoved.current && Math.abs(move.clientY - press.clientY) < SLACK) return;
        hasMoved.current = true;
        pointer = move;
        follow();
      },
      { signal },
    );
    window.addEventListener('pointerup', () => end(true), { signal });
    window.addEventListener('pointercancel', () => end(true), { signal });
    window.addEventListener(
      'keydown',
      (key) => {
        if (key.key !== 'Escape') return;
        key.stopPropagation();
        end(false);
      },
      { signal, capture: true },
    );

    const scrolling = setInterval(() => {
      if (hasMoved.current && scrollTowards(pointer.clientY, grid.current!.parentElement!)) follow();
    }, SCROLL_EVERY_MS);
    signal.addEventListener('abort', () => clearInterval(scrolling));
  };

  return {
    held,
    begin,
    /** Whether a click is the end of a gesture. */
    wasGesture: () => hasMoved.current,
  };
}

/** Goes on to hours out of view while the pointer is above or below the area. Says whether it moved. */
function scrollTowards(y: number, area: Element): boolean {
  const { top, bottom } = area.getBoundingClientRect();
  const beyond = Math.min(y - top, 0) + Math.max(y - bottom, 0);
  const before = area.scrollTop;
  area.scrollTop += beyond / 4;
  return area.scrollTop !== before;
}
