import {
  type CSSProperties,
  memo,
  type ReactNode,
  type Ref,
  useCallback,
  useImperativeHandle,
  useMemo,
  useRef,
  useState,
} from 'react';
import type { Id } from '#core/lib/sameId.ts';
import { useDrawnRows } from './useDrawnRows.ts';

/** An item that stands above those it heads. */
export interface Heading {
  /** Pixels. */
  readonly height: number;
  /** Stays at the top of the box while what it heads scrolls by. */
  readonly isPinned?: boolean;
  /** What stays at the top already, as a sum of CSS lengths. */
  readonly pinnedBelow?: string;
}

/** Of lists from their end, and of those that are not drawn whole. */
export interface LongListHandle {
  /** Brings an item to the middle, drawn or not. Resolves to whether it got there: somebody may scroll meanwhile. */
  readonly scrollTo: (id: Id, behavior?: ScrollBehavior) => Promise<boolean>;
  readonly scrollToEnd: (behavior?: ScrollBehavior) => void;
}

interface LongListProps<Item> {
  readonly handle?: Ref<LongListHandle>;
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
  /** The items that head others, among measured rows; keep the same function. */
  readonly headingOf?: (item: Item) => Heading | undefined;
  /** Up to so many items the list is drawn whole, so that the browser can search and print it: 100 unless told. */
  readonly wholeUpTo?: number;
  /** For conversations: opens at the last item, follows new ones there, and stays in place when older ones come. */
  readonly isFromEnd?: boolean;
  readonly children: (item: Item) => ReactNode;
}

/** A list of any length. When it is long, only what is in view is drawn, and what is used. */
export function LongList<Item extends { readonly id: Id }>({
  handle,
  label,
  items,
  rowHeight,
  isMeasured = false,
  gap,
  maxHeight,
  box,
  isStaying,
  headingOf,
  wholeUpTo,
  isFromEnd,
  children,
}: LongListProps<Item>) {
  const list = useRef<HTMLUListElement>(null);
  const [ownBox, setOwnBox] = useState<HTMLDivElement | null>(null);
  const staying = useMemo(() => items.flatMap((item, index) => (isStaying?.(item) ? index : [])), [items, isStaying]);
  const headings = useMemo(() => placeHeadings(items, headingOf), [items, headingOf]);
  const spaceBelow = (index: number) => headings.get(index + 1)?.above ?? 0;
  const { rows, listStyle, spaceAfter, rowProps, scrollTo, scrollToEnd } = useDrawnRows<HTMLLIElement>({
    count: items.length,
    idOf: useCallback((index) => items[index]!.id, [items]),
    rowHeight: headings.size > 0 ? (index) => (headings.has(index) ? 0 : rowHeight) : rowHeight,
    spaceBefore: spaceBelow(-1),
    pinned: useMemo(() => [...headings].flatMap(([index, { isPinned }]) => (isPinned ? index : [])), [headings]),
    isMeasured,
    gap,
    list,
    box: maxHeight === undefined ? box : ownBox,
    boxHeight: maxHeight,
    staying,
    wholeUpTo,
    isFromEnd,
  });

  useImperativeHandle(
    handle,
    () => ({
      scrollToEnd: (behavior) => scrollToEnd({ behavior }),
      scrollTo: (id, behavior) =>
        new Promise((onSettled) => {
          const index = items.findIndex((item) => item.id === id);
          if (index < 0) onSettled(false);
          else scrollTo(index, { align: 'center', behavior, onSettled });
        }),
    }),
    [items, scrollTo, scrollToEnd],
  );

  const styleOf = (index: number): CSSProperties | undefined => {
    const heading = headings.get(index);
    if (!heading) return { paddingBottom: spaceBelow(index) || undefined };
    const { isPinned, pinnedBelow = '0px', above } = heading;
    const top = isPinned ? `calc(${pinnedBelow} + ${above}px)` : undefined;
    return { position: isPinned ? 'sticky' : 'relative', top, zIndex: 1, height: 0 };
  };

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
          style={{ marginTop: space, height: isMeasured ? undefined : rowHeight, ...styleOf(index) }}
        >
          {headings.has(index) ? (
            <div className="absolute inset-x-0" style={{ top: -headings.get(index)!.above }}>
              <Content item={items[index]!}>{children}</Content>
            </div>
          ) : (
            <Content item={items[index]!}>{children}</Content>
          )}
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

interface PlacedHeading extends Heading {
  /** Pixels from its top to the row that it heads: its own height, and those of headings in between. */
  readonly above: number;
}

/**
 * Headings by their index, the first one first. They take no room of their own: the row before leaves it free. So none is
 * ever the row that the list holds in place while others come, which would take the reader along to where it then stands.
 */
function placeHeadings<Item>(
  items: readonly Item[],
  headingOf: LongListProps<Item>['headingOf'],
): ReadonlyMap<number, PlacedHeading> {
  const found: [number, PlacedHeading][] = [];
  let above = 0;
  for (let index = items.length - 1; headingOf && index >= 0; index--) {
    const heading = headingOf(items[index]!);
    above = heading ? above + heading.height : 0;
    if (heading) found.push([index, { ...heading, above }]);
  }
  return new Map(found.toReversed());
}
