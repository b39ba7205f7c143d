import {
  Fragment,
  useCallback,
  useRef,
  type FocusEventHandler,
  type PointerEventHandler,
  type ReactNode,
  type Ref,
} from 'react';
import type { Id } from '#core/lib/sameId.ts';
import { useDrawnRows } from './useDrawnRows.ts';

/** What a row of the table hands to its `tr`. */
export interface RowPlace {
  readonly ref?: Ref<HTMLTableRowElement> | undefined;
  readonly 'data-index': number;
  readonly 'aria-rowindex': number;
  readonly onFocus: FocusEventHandler<HTMLElement>;
  readonly onPointerDown: PointerEventHandler<HTMLElement>;
}

interface LongTableBodyProps<Line> {
  /** Keep the same list while nothing changes. */
  readonly lines: readonly Line[];
  readonly children: (line: Line, place: RowPlace) => ReactNode;
}

/** Pixels, until a row has been measured. */
const ROW_HEIGHT = 57;

/**
 * The body of a table of any length, which scrolls with the window. When it is long, only the rows in view are drawn,
 * and those that are used. The table has one row of heads, and columns of fixed widths, or they would move with the rows.
 */
export function LongTableBody<Line extends { readonly id: Id }>({ lines, children }: LongTableBodyProps<Line>) {
  const body = useRef<HTMLTableSectionElement>(null);
  const { rows, listStyle, spaceAfter, rowProps } = useDrawnRows<HTMLTableRowElement>({
    count: lines.length,
    idOf: useCallback((index) => lines[index]!.id, [lines]),
    rowHeight: ROW_HEIGHT,
    isMeasured: true,
    list: body,
  });
  return (
    <tbody ref={body} style={listStyle}>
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
