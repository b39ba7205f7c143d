import { defaultRangeExtractor, useWindowVirtualizer } from '@tanstack/react-virtual';
import { useCallback, useLayoutEffect, useRef, useState, type FocusEvent } from 'react';

/** Up to here all rows are drawn, so that the browser's own search finds everything. */
const FEW = 150;
/** Pixels, until a row has been drawn. */
const USUAL_HEIGHT = 61;

/** The rows of a long table that have to be drawn while the page scrolls, each with the empty space before it. */
export function useRowsInView(rows: readonly { readonly key: string }[]) {
  const body = useRef<HTMLTableSectionElement>(null);
  const [top, setTop] = useState(0);
  const [kept, setKept] = useState<string>();
  const keptIndex = kept === undefined ? -1 : rows.findIndex(({ key }) => key === kept);
  const virtualizer = useWindowVirtualizer({
    count: rows.length,
    estimateSize: () => USUAL_HEIGHT,
    getItemKey: useCallback((at: number) => rows[at]!.key, [rows]), // with a new one all places are worked out again
    scrollMargin: top,
    overscan: rows.length > FEW ? 10 : FEW,
    // The row that was used last keeps the focus, also for the dialog that gives it back.
    rangeExtractor: (range) => {
      const inView = defaultRangeExtractor(range);
      return keptIndex < 0 ? inView : [...new Set([...inView, keptIndex])].sort((a, b) => a - b);
    },
  });

  // What stands above the table grows and shrinks with the filters.
  useLayoutEffect(() => {
    if (body.current) setTop(body.current.getBoundingClientRect().top + window.scrollY);
  }, [rows]);

  let end = top;
  const inView = virtualizer.getVirtualItems().map(({ index, start, end: next }) => {
    const gap = start - end;
    end = next;
    return { index, gap };
  });
  return {
    body,
    inView,
    gapAfter: top + virtualizer.getTotalSize() - end,
    measure: virtualizer.measureElement,
    keepRow({ target }: FocusEvent) {
      const row = target.closest<HTMLElement>('[data-index]');
      if (row) setKept(rows[Number(row.dataset.index)]?.key);
    },
  };
}
