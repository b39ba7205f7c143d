import {
  Fragment,
  useCallback,
  useImperativeHandle,
  useMemo,
  useRef,
  type FocusEventHandler,
  type PointerEventHandler,
  type ReactNode,
  type Ref,
} from 'react';
import type { Id } from '#core/lib/sameId.ts';
import { ROW_GROUP } from './tableRoles.ts';
import { DRAWN_WHOLE, useDrawnRows } from './useDrawnRows.ts';
import { useRowsInPlace } from './useRowsInPlace.ts';

/** What a row of the table hands to its `tr`. */
export interface RowPlace {
  readonly ref?: Ref<HTMLTableRowElement> | undefined;
  readonly 'data-index': number;
  readonly 'aria-rowindex': number;
  readonly onFocus: FocusEventHandler<HTMLElement>;
  readonly onPointerDown: PointerEventHandler<HTMLElement>;
}

export interface LongTableHandle {
  /** Brings a line into view, drawn or not, and resolves once it is there. */
  readonly scrollTo: (index: number) => Promise<void>;
}

export interface StayingLine {
  readonly id: Id;
  /** Drawn out of view as well, as what somebody types into must be. */
  readonly stays?: boolean | undefined;
}

interface LongTableBodyProps<Line> {
  readonly handle?: Ref<LongTableHandle>;
  /** The box that it scrolls in, null until it is there; none for the window. */
  readonly box?: HTMLElement | null | undefined;
  /** Where it scrolls with the window: what is read stays in view when rows above it come or go. */
  readonly keepsPlace?: boolean | undefined;
  /** Pixels, until a row has been measured. */
  readonly rowHeight?: number;
  /** Keep the same list while nothing changes. */
  readonly lines: readonly Line[];
  readonly children: (line: Line, place: RowPlace) => ReactNode;
}

/**
 * The body of a table of any length, which scrolls with the window or in a box. When it is long, only the rows in view are
 * drawn, and those that are used. The table has one row of heads, and columns of fixed widths, or they would move with the rows.
 */
export function LongTableBody<Line extends StayingLine>({
  handle,
  box,
  keepsPlace = false,
  rowHeight = 57,
  lines,
  children,
}: LongTableBodyProps<Line>) {
  const body = useRef<HTMLTableSectionElement>(null);
  const staying = useMemo(() => lines.flatMap(({ stays }, index) => (stays ? [index] : [])), [lines]);
  const { rows, listStyle, spaceAfter, rowProps, startOf, scrollTo } = useDrawnRows<HTMLTableRowElement>({
    count: lines.length,
    idOf: useCallback((index) => lines[index]!.id, [lines]),
    rowHeight,
    isMeasured: true,
    staying,
    list: body,
    box,
  });
  useRowsInPlace({
    isOn: keepsPlace,
    list: body,
    rows: lines,
    startOf(index) {
      if (lines.length > DRAWN_WHOLE) return startOf(index);
      const { top, height } = body.current!.getBoundingClientRect();
      const row = body.current!.querySelector(`:scope > [data-index="${index}"]`);
      return row ? row.getBoundingClientRect().top - top : height;
    },
  });
  useImperativeHandle(
    handle,
    () => ({
      scrollTo: (index) =>
        new Promise((resolve) => {
          const drawn = body.current?.querySelector(`:scope > [data-index="${index}"]`);
          drawn?.scrollIntoView({ block: 'nearest' });
          if (drawn) resolve();
          else scrollTo(index, { align: 'center', onSettled: () => resolve() });
        }),
    }),
    [scrollTo],
  );
  return (
    <tbody ref={body} {...ROW_GROUP} style={listStyle}>
      {rows.map(({ index, space }) => (
        <Fragment key={lines[index]!.id}>
          <Gap height={space} />
          {children(lines[index]!, { ...rowProps, 'data-index': index, 'aria-rowindex': index + 2 })}
        </Fragment>
      ))}
      <Gap height={spaceAfter} />
    </tbody>
  );
}

/** Takes the place of rows that are out of view. */
function Gap({ height }: { readonly height: number }) {
  return height > 0 && <tr aria-hidden style={{ height }} />;
}
