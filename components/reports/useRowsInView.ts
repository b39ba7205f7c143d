import { defaultRangeExtractor, useWindowVirtualizer } from '@tanstack/react-virtual';
import { useLayoutEffect, useRef, useState, type FocusEvent } from 'react';

/** Shorter tables are drawn whole: they can be searched and printed by the browser. */
const WHOLE_UP_TO = 100;

interface DrawnRow {
  readonly index: number;
  /** Pixels of rows left out before it. */
  readonly gap: number;
}

/**
 * The rows of a long table that the window shows, whatever their heights; the one with the focus stays. Each row gets
 * `measure` as its `ref` and its index as `data-index`.
 */
export function useRowsInView(count: number, estimatedHeight: number) {
  const body = useRef<HTMLTableSectionElement>(null);
  const [top, setTop] = useState(0);
  const [focused, setFocused] = useState<number>();
  const isLong = count > WHOLE_UP_TO;
  const virtualizer = useWindowVirtualizer<HTMLTableRowElement>({
    count,
    enabled: isLong,
    estimateSize: () => estimatedHeight,
    overscan: 5,
    useAnimationFrameWithResizeObserver: true, // drawn again in between, rows would change while they are measured
    scrollMargin: top,
    rangeExtractor: (range) => {
      const inView = defaultRangeExtractor(range);
      return focused === undefined || focused >= count
        ? inView
        : [...new Set([...inView, focused])].sort((a, b) => a - b);
    },
  });

  // With another list the filters above it have often changed their height.
  useLayoutEffect(() => {
    const measureTop = () => setTop(Math.round(body.current!.getBoundingClientRect().top + window.scrollY));
    measureTop();
    window.addEventListener('resize', measureTop);
    return () => window.removeEventListener('resize', measureTop);
  }, [count]);

  const items = isLong ? virtualizer.getVirtualItems() : [];
  const rows: readonly DrawnRow[] = isLong
    ? items.map(({ index, start }, at) => ({ index, gap: start - (items[at - 1]?.end ?? top) }))
    : Array.from({ length: count }, (_, index) => ({ index, gap: 0 }));
  return {
    rows,
    /** Pixels of rows left out at the end. */
    gapBelow: isLong ? virtualizer.getTotalSize() + top - (items.at(-1)?.end ?? top) : 0,
    measure: isLong ? virtualizer.measureElement : undefined,
    bodyProps: {
      ref: body,
      onFocus: ({ target }: FocusEvent) => {
        const index = target.closest('tr')?.dataset['index'];
        setFocused(index === undefined ? undefined : Number(index));
      },
      onBlur: ({ currentTarget, relatedTarget }: FocusEvent) => {
        // Within the table the next focus is told right away: until then its row must stay.
        if (!currentTarget.contains(relatedTarget)) setFocused(undefined);
      },
    },
  };
}
