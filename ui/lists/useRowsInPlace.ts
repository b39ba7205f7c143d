import { type RefObject, useLayoutEffect, useRef } from 'react';
import type { Id } from '#core/lib/sameId.ts';
import { placeAmong } from './placeAmong.ts';

interface PlacedRows {
  /** Else rows above the view move what is read. */
  readonly isOn: boolean;
  /** The element around them, which scrolls with the window. Those that are drawn know their `data-index`. */
  readonly list: RefObject<HTMLElement | null>;
  /** Keep the same list while nothing changes. */
  readonly rows: readonly { readonly id: Id }[];
  /** Pixels from the top of the list to a row, drawn or not; past the last row, to the list's end. */
  readonly startOf: (index: number) => number;
}

/** What is read stays in place when a list was loaded anew and rows above are gone, or back. */
export function useRowsInPlace({ isOn, list, rows, startOf }: PlacedRows): void {
  /** The first row in view; none while the list's beginning is. */
  const first = useRef<{ readonly index: number; readonly top: number; readonly covered: number }>(undefined);
  const shown = useRef(rows);

  useLayoutEffect(() => {
    const before = shown.current;
    shown.current = rows;
    if (!isOn || !first.current || before === rows) return;
    const { index, top, covered } = first.current;
    const now = placeAmong(rows, before, index);
    const isStillThere = rows[now]?.id === before[index]?.id;
    if (now === index && isStillThere) return;
    const wanted = isStillThere ? top : Math.max(top, covered); // the next one is new to the reader: shown whole
    window.scrollBy({ top: list.current!.getBoundingClientRect().top + startOf(now) - wanted, behavior: 'instant' });
  });

  // Ends with the list itself: that it goes is a scroll, too.
  useLayoutEffect(() => {
    if (!isOn) return undefined;
    const note = () => {
      const covered = parseFloat(getComputedStyle(list.current!).getPropertyValue('--app-top-offset')) || 0;
      const drawn = [...list.current!.querySelectorAll<HTMLElement>(':scope > [data-index]')];
      const inView = drawn.find((row) => row.getBoundingClientRect().bottom > covered);
      const [index, top] = [Number(inView?.dataset['index']), inView?.getBoundingClientRect().top ?? 0];
      first.current = inView && (index > 0 || top < covered) ? { index, top, covered } : undefined;
    };
    window.addEventListener('scroll', note, { passive: true });
    return () => window.removeEventListener('scroll', note);
  }, [isOn, list]);
}
