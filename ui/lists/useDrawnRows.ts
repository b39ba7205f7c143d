import {
  defaultRangeExtractor,
  elementScroll,
  measureElement,
  type Range,
  useVirtualizer,
  useWindowVirtualizer,
  type VirtualItem,
  type Virtualizer,
} from '@tanstack/react-virtual';
import {
  useInsertionEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
  type RefObject,
  type SyntheticEvent,
} from 'react';
import type { Id } from '#core/lib/sameId.ts';
import { rememberOpener } from '../overlay/openers.ts';

interface RowsToDraw {
  readonly count: number;
  /** Names a row wherever it moves to. Keep the same function while the rows are the same. */
  readonly idOf: (index: number) => Id;
  /** Pixels; the usual ones of rows that are measured. */
  readonly rowHeight: number | ((index: number) => number);
  /** For rows of different heights: each is measured once it is drawn. */
  readonly isMeasured?: boolean;
  /** Pixels between rows. */
  readonly gap?: number;
  /** The element around the rows; none where they begin at the top of their box. */
  readonly list?: RefObject<HTMLElement | null>;
  /** The box that they scroll in, null until it is there; none for the window. */
  readonly box?: HTMLElement | null | undefined;
  /** Pixels of the box where they are known, so that the first rows can be drawn at once. */
  readonly boxHeight?: number | undefined;
  /** Pixels left free above the first row. */
  readonly spaceBefore?: number;
  /** Rows that are drawn out of view as well. */
  readonly staying?: readonly number[];
  /** Rows that stay at the top while those after them scroll by, the first one first. */
  readonly pinned?: readonly number[];
  /** For conversations: opens at the last row, follows new ones there, and stays in place when older ones come. */
  readonly isFromEnd?: boolean;
  /** Lists up to this length are drawn whole: the browser can search and print them. */
  readonly wholeUpTo?: number;
}

export interface DrawnRow {
  readonly index: number;
  /** Pixels to leave free before it: the gap, or the place of rows that are out of view. */
  readonly space: number;
}

/** Lists up to this length are drawn whole, unless they say another. */
export const DRAWN_WHOLE = 100;
const NONE: readonly never[] = [];
/** Pixels from the end of a conversation within which new rows are followed. */
const NEAR_END = 150;

/**
 * Which rows of a list are drawn: those in view, those that stay, the one with the focus and the one last pressed, which
 * may be dragged. They lie in the flow of the page. Each takes `rowProps`, and its index as `data-index`.
 */
export function useDrawnRows<Row extends HTMLElement>({
  count,
  idOf,
  rowHeight,
  isMeasured = false,
  gap = 0,
  list,
  box,
  boxHeight,
  spaceBefore = 0,
  staying = NONE,
  pinned = NONE,
  isFromEnd = false,
  wholeUpTo = DRAWN_WHOLE,
}: RowsToDraw) {
  const isLong = count > wholeUpTo;
  const isWatched = isLong || isFromEnd;
  const top = useTop(isWatched, list, box);
  const { used, keepUsed } = useUsedRows(count, idOf, box);

  const options = {
    count,
    gap,
    scrollMargin: top,
    paddingStart: spaceBefore,
    overscan: 4,
    estimateSize: (index: number) => {
      // A row that only gets another id, as a message that was sent, keeps its height in a list that is drawn whole.
      const drawn = isFromEnd && !isLong ? (list?.current?.children[index] as HTMLElement | undefined) : undefined;
      return drawn?.offsetHeight ?? (typeof rowHeight === 'number' ? rowHeight : rowHeight(index));
    },
    // With a new function the heights are worked out anew; those that were measured stay with their rows.
    getItemKey: isMeasured ? idOf : (index: number) => idOf(index),
    measureElement: measureRow,
    ...(isFromEnd && { anchorTo: 'end' as const, followOnAppend: true, scrollEndThreshold: NEAR_END }),
    rangeExtractor: (range: Range) => {
      const heading = pinned.findLast((index) => index <= range.startIndex);
      const drawn = new Set([...defaultRangeExtractor(range), ...staying, ...used]);
      if (heading !== undefined) drawn.add(heading);
      return [...drawn].toSorted((one, other) => one - other);
    },
  };
  const known = boxHeight === undefined ? undefined : { width: 0, height: boxHeight };
  const inWindow = useWindowVirtualizer<Row>({ ...options, enabled: isWatched && box === undefined });
  const inBox = useVirtualizer<HTMLElement, Row>({
    ...options,
    enabled: isWatched && box !== undefined,
    getScrollElement: () => box ?? null,
    scrollToFn: isFromEnd ? scrollFromEnd : elementScroll,
    initialRect: known ?? { width: 0, height: window.innerHeight },
    ...(known && { observeElementRect: (_, report) => report(known) }),
  });
  const virtualizer = box === undefined ? inWindow : inBox;
  virtualizer.shouldAdjustScrollPositionOnItemSizeChange = isFromEnd ? pushesUp : undefined;

  const { scrollToEnd } = virtualizer;
  const isEmpty = count === 0;
  useLayoutEffect(() => {
    if (isFromEnd && !isEmpty && box !== null) scrollToEnd();
  }, [isFromEnd, isEmpty, box, scrollToEnd]);

  useLayoutEffect(
    () => (isFromEnd && box ? keepBottom(box, list?.current, scrollToEnd) : undefined),
    [isFromEnd, box, list, scrollToEnd],
  );

  const rows: DrawnRow[] = [];
  let end = top;
  if (isLong) {
    for (const row of virtualizer.getVirtualItems()) {
      rows.push({ index: row.index, space: row.start - end });
      end = row.end;
    }
  } else {
    for (let index = 0; index < count; index++) rows.push({ index, space: index > 0 ? gap : spaceBefore });
  }

  return {
    rows,
    /** Of the element around them: where rows come and go, the browser must not keep the place as well. */
    listStyle: { overflowAnchor: isWatched ? 'none' : undefined } as const,
    /** Pixels to leave free after the last one. */
    spaceAfter: isLong ? top + virtualizer.getTotalSize() - end : 0,
    rowProps: { ...keepUsed, ref: isWatched && isMeasured ? virtualizer.measureElement : undefined },
    /** Pixels from the top of a list that is not drawn whole; past its last row, to its end. */
    startOf: (index: number) => (virtualizer.measurementsCache[index]?.start ?? top + virtualizer.getTotalSize()) - top,
    /** In lists that are not drawn whole, and in those from their end. */
    scrollTo: virtualizer.scrollToIndex,
    scrollToEnd,
  };
}

/** A row of a part that is hidden keeps its height: were it 0, all rows would seem to be in view. */
function measureRow<Box extends Element | Window, Row extends HTMLElement>(
  row: Row,
  entry: ResizeObserverEntry | undefined,
  virtualizer: Virtualizer<Box, Row>,
): number {
  if (row.getClientRects().length > 0) return measureElement(row, entry, virtualizer);
  const { itemSizeCache, options } = virtualizer;
  const index = virtualizer.indexFromElement(row);
  return itemSizeCache.get(options.getItemKey(index)) ?? options.estimateSize(index);
}

/**
 * What is read at the bottom of a box stays there when the box gets lower or higher, as with a field that grows below it;
 * and who is at the end stays there when the last rows grow.
 */
function keepBottom(box: HTMLElement, list: HTMLElement | null | undefined, scrollToEnd: () => void): () => void {
  const distanceToEnd = () => box.scrollHeight - box.scrollTop - box.clientHeight;
  let height = box.clientHeight;
  let isAtEnd = false;
  const observer = new ResizeObserver(() => {
    const distance = distanceToEnd();
    const isResized = height !== box.clientHeight;
    // Further away, somebody has just scrolled.
    if (isAtEnd && distance < NEAR_END) box.scrollTop = box.scrollHeight;
    else if (distance >= 1) box.scrollTop += height - box.clientHeight;
    look();
    if (isResized && isAtEnd) scrollToEnd(); // the virtualizer may have a place in mind that there was no room for before
  });
  const look = () => {
    height = box.clientHeight;
    isAtEnd = distanceToEnd() < 1;
  };
  // The observer comes after the scrolling: to a box that has just changed its height, the last place still counts.
  const onScroll = () => {
    if (height === box.clientHeight) look();
  };
  observer.observe(box);
  if (list) observer.observe(list);
  box.addEventListener('scroll', onScroll, { passive: true });
  return () => {
    observer.disconnect();
    box.removeEventListener('scroll', onScroll);
  };
}

/** At the end, the browser has made up for a row that got lower before the virtualizer would. */
function scrollFromEnd<Row extends Element>(
  offset: number,
  { adjustments = 0, behavior }: Parameters<typeof elementScroll>[1],
  virtualizer: Virtualizer<HTMLElement, Row>,
): void {
  const box = virtualizer.scrollElement;
  const isAtEnd = box !== null && box.scrollHeight - box.scrollTop - box.clientHeight < 1;
  if (adjustments >= 0 || !isAtEnd) elementScroll(offset, { adjustments, behavior }, virtualizer);
}

/**
 * Whether a row that turns out higher than it was taken for grows upwards, so that those below it stay in place: above the
 * view, and also within it when it has come above rows that were there before.
 */
function pushesUp<Box extends Element | Window, Row extends Element>(
  row: VirtualItem,
  _growth: number,
  { scrollOffset, scrollRect, measurementsCache, itemSizeCache }: Virtualizer<Box, Row>,
): boolean {
  if (!scrollOffset) return false;
  if (row.start < scrollOffset) return true;
  if (itemSizeCache.has(row.key)) return false;
  const end = scrollOffset + (scrollRect?.height ?? 0);
  for (let at = row.index + 1; at < measurementsCache.length; at++) {
    const { key, start } = measurementsCache[at]!;
    if (start >= end) return false;
    if (itemSizeCache.has(key)) return true;
  }
  return false;
}

/** Pixels between the top of what is scrolled and the list. What stands above it may come, go and change its height. */
function useTop(isNeeded: boolean, list: RowsToDraw['list'], box: RowsToDraw['box']): number {
  const [top, setTop] = useState(0);
  useLayoutEffect(() => {
    if (!isNeeded || !list || box === null) return undefined;
    const measure = () => {
      const start = box ? box.getBoundingClientRect().top + box.clientTop - box.scrollTop : -window.scrollY;
      setTop(Math.round(list.current!.getBoundingClientRect().top - start));
    };
    measure();
    const scrolled = box ?? window;
    scrolled.addEventListener('scroll', measure, { passive: true });
    const observer = new ResizeObserver(measure);
    for (const element of elementsAbove(list.current!, box)) observer.observe(element);
    return () => {
      scrolled.removeEventListener('scroll', measure);
      observer.disconnect();
    };
  }, [isNeeded, list, box]);
  return top;
}

/** Not those around the list: they change with its own rows. */
function* elementsAbove(list: Element, box: Element | undefined): Generator<Element> {
  for (let around: Element | null = list; around && around !== box; around = around.parentElement) {
    for (let at = around.previousElementSibling; at; at = at.previousElementSibling) yield at;
  }
}

/** The rows that must not go while they are used: who types or drags may scroll on. */
function useUsedRows(count: number, idOf: (index: number) => Id, box: RowsToDraw['box']) {
  const [focused, setFocused] = useState<Id>();
  const [pressed, setPressed] = useState<Id>();
  const latestIdOf = useRef(idOf);
  // Before the rows are there: a new one may take the focus at once.
  useInsertionEffect(() => {
    latestIdOf.current = idOf;
  });

  // The same ones for all rows and all time, or each row would be drawn at every change.
  const keepUsed = useMemo(() => {
    const rowOf = ({ currentTarget }: SyntheticEvent<HTMLElement>) =>
      latestIdOf.current(Number(currentTarget.dataset['index']));
    return {
      onFocus: (event: SyntheticEvent<HTMLElement>) => {
        setFocused(rowOf(event));
        if (box) rememberOpener(event.currentTarget, box); // gets the focus of a row that is deleted
      },
      onPointerDown: (event: SyntheticEvent<HTMLElement>) => setPressed(rowOf(event)),
    };
  }, [box]);

  const used = useMemo(() => {
    const found: number[] = [];
    if (focused === undefined && pressed === undefined) return found;
    for (let index = 0; index < count; index++) {
      const id = idOf(index);
      if (id === focused || id === pressed) found.push(index);
    }
    return found;
  }, [count, idOf, focused, pressed]);
  return { used, keepUsed };
}
