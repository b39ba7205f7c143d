import { defaultRangeExtractor, useWindowVirtualizer } from '@tanstack/react-virtual';
import { Fragment, useLayoutEffect, useRef, useState, type FocusEvent, type ReactNode, type Ref } from 'react';
import type { Id } from '#core/lib/sameId.ts';

/** What a row of the table hands to its `tr`. */
export interface RowPlace {
  readonly ref?: Ref<HTMLTableRowElement> | undefined;
  readonly 'data-index': number;
  readonly 'aria-rowindex': number;
}

interface LongTableBodyProps<Line> {
  readonly lines: readonly Line[];
  readonly children: (line: Line, place: RowPlace) => ReactNode;
}

/** Shorter tables are drawn whole: they can be searched and printed by the browser. */
const WHOLE_UP_TO = 100;

/** Pixels, until a row has been measured. */
const ROW_HEIGHT = 57;

/**
 * The body of a table, which may be long: it draws the rows that the window shows, whatever their heights, and the one
 * with the focus. The table has one row of heads, and columns of fixed widths, or they would move with the rows.
 */
export function LongTableBody<Line extends { readonly id: Id }>({ lines, children }: LongTableBodyProps<Line>) {
  const body = useRef<HTMLTableSectionElement>(null);
  const [top, setTop] = useState(0);
  const [focused, setFocused] = useState<number>();
  const count = lines.length;
  const isLong = count > WHOLE_UP_TO;
  const virtualizer = useWindowVirtualizer<HTMLTableRowElement>({
    count,
    enabled: isLong,
    estimateSize: () => ROW_HEIGHT,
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

  const keepFocused = ({ target }: FocusEvent) => {
    const index = target.closest('tr')?.dataset['index'];
    setFocused(index === undefined ? undefined : Number(index));
  };
  const letGo = ({ currentTarget, relatedTarget }: FocusEvent) => {
    // Within the table the next focus is told right away: until then its row must stay.
    if (!currentTarget.contains(relatedTarget)) setFocused(undefined);
  };

  // Without gaps between them all rows may as well stand at the top.
  const drawn = isLong ? virtualizer.getVirtualItems() : lines.map((_, index) => ({ index, start: top, end: top }));
  const end = isLong ? top + virtualizer.getTotalSize() : top;
  const ref = isLong ? virtualizer.measureElement : undefined;
  return (
    // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions -- it only hears where the focus is
    <tbody ref={body} onFocus={keepFocused} onBlur={letGo}>
      {drawn.map(({ index, start }, at) => {
        const line = lines[index]!;
        return (
          <Fragment key={line.id}>
            <Gap height={start - (drawn[at - 1]?.end ?? top)} />
            {children(line, { ref, 'data-index': index, 'aria-rowindex': index + 2 })}
          </Fragment>
        );
      })}
      <Gap height={end - (drawn.at(-1)?.end ?? top)} />
    </tbody>
  );
}

/** Takes the place of rows that are out of view. */
function Gap({ height }: { readonly height: number }) {
  return height > 0 && <tr aria-hidden style={{ height }} />;
}
