import { memo, useCallback, useMemo, useRef, useState, type ReactNode } from 'react';
import type { Id } from '#core/lib/sameId.ts';
import { useDrawnRows } from './useDrawnRows.ts';

interface LongListProps<Item> {
  readonly label: string;
  /** Keep the same list while nothing changes. */
  readonly items: readonly Item[];
  /** Pixels; of measured rows the usual height. */
  readonly rowHeight: number;
  /** For rows of different heights. */
  readonly isMeasured?: boolean;
  /** Pixels between rows. */
  readonly gap?: number;
  /** Pixels at most; a longer list scrolls by itself. */
  readonly maxHeight?: number;
  /** The box that it scrolls in, null until it is there, if that is neither the window nor its own. */
  readonly box?: HTMLElement | null;
  /** Whether an item stays drawn while it is out of view. */
  readonly isStaying?: (item: Item) => boolean;
  /** Up to so many items the list is drawn whole, so that the browser can search and print it: 100 unless told. */
  readonly wholeUpTo?: number;
  /** For conversations: opens at the last item, follows new ones there, and stays in place when older ones come. */
  readonly isFromEnd?: boolean;
  readonly children: (item: Item) => ReactNode;
}

/** A list of any length. When it is long, only what is in view is drawn, and what is used. */
export function LongList<Item extends { readonly id: Id }>({
  label,
  items,
  rowHeight,
  isMeasured = false,
  gap,
  maxHeight,
  box,
  isStaying,
  wholeUpTo,
  isFromEnd,
  children,
}: LongListProps<Item>) {
  const list = useRef<HTMLUListElement>(null);
  const [ownBox, setOwnBox] = useState<HTMLDivElement | null>(null);
  const staying = useMemo(() => items.flatMap((item, index) => (isStaying?.(item) ? index : [])), [items, isStaying]);
  const { rows, listStyle, spaceAfter, rowProps } = useDrawnRows<HTMLLIElement>({
    count: items.length,
    idOf: useCallback((index) => items[index]!.id, [items]),
    rowHeight,
    isMeasured,
    gap,
    list,
    box: maxHeight === undefined ? box : ownBox,
    boxHeight: maxHeight,
    staying,
    wholeUpTo,
    isFromEnd,
  });

  const drawn = (
    <ul ref={list} aria-label={label} className="flow-root" style={{ ...listStyle, paddingBottom: spaceAfter }}>
      {rows.map(({ index, space }) => (
        <li
          key={items[index]!.id}
          {...rowProps}
          data-index={index}
          aria-setsize={items.length}
          aria-posinset={index + 1}
          className="flow-root"
          style={{ marginTop: space, height: isMeasured ? undefined : rowHeight }}
        >
          <Content item={items[index]!}>{children}</Content>
        </li>
      ))}
    </ul>
  );
  if (maxHeight === undefined) return drawn;
  return (
    <div ref={setOwnBox} className="tlm-scrollbar overflow-y-auto overscroll-contain" style={{ maxHeight }}>
      {drawn}
    </div>
  );
}

interface ContentProps<Item> {
  readonly item: Item;
  readonly children: (item: Item) => ReactNode;
}

/** Not drawn again when the list is scrolled or used. */
const Content = memo(function Content<Item>({ item, children }: ContentProps<Item>) {
  return children(item);
}) as <Item>(props: ContentProps<Item>) => ReactNode;
