import { defaultRangeExtractor, useVirtualizer } from '@tanstack/react-virtual';
import { useRef, useState, type ReactNode } from 'react';

interface LongListProps {
  readonly label: string;
  readonly count: number;
  /** Pixels. */
  readonly rowHeight: number;
  /** Pixels at most; a longer list scrolls. */
  readonly maxHeight: number;
  readonly children: (index: number) => ReactNode;
}

/** Rows of one height. Draws only those in view and the one with the focus: a build may have changed thousands of files. */
export function LongList({ label, count, rowHeight, maxHeight, children }: LongListProps) {
  const scroller = useRef<HTMLUListElement>(null);
  const [focused, setFocused] = useState<number>();
  const height = Math.min(maxHeight, count * rowHeight);
  const virtualizer = useVirtualizer({
    count,
    estimateSize: () => rowHeight,
    getItemKey: (index) => `${index} ${rowHeight}`, // its height is worked out anew when the window turns narrow
    getScrollElement: () => scroller.current,
    observeElementRect: (_, tell) => tell({ width: 0, height }),
    initialRect: { width: 0, height },
    rangeExtractor: (range) => {
      const inView = defaultRangeExtractor({ ...range, overscan: 4 });
      if (focused === undefined || focused >= count) return inView;
      return [...new Set([...inView, focused])].sort((a, b) => a - b);
    },
  });
  return (
    <ul
      ref={scroller}
      aria-label={label}
      className="tlm-scrollbar relative overflow-y-auto overscroll-contain"
      style={{ height }}
    >
      {virtualizer.getVirtualItems().map(({ index, start }) => (
        <li
          key={index}
          aria-setsize={count}
          aria-posinset={index + 1}
          className="absolute inset-x-0"
          style={{ top: start, height: rowHeight }}
        >
          <div role="presentation" className="h-full" onFocus={() => setFocused(index)}>
            {children(index)}
          </div>
        </li>
      ))}
      <li aria-hidden="true" className="absolute w-px" style={{ top: virtualizer.getTotalSize() - 1, height: 1 }} />
    </ul>
  );
}
