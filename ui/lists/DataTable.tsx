import './data-table.css';
import { memo, type ReactNode, useMemo, useRef } from 'react';
import { useMediaQuery } from '../hooks/useMediaQuery.ts';
import { useSteadyCallback } from '../hooks/useSteadyCallback.ts';
import { Spinner } from '../loading/Spinner.tsx';
import type { Column } from './column.ts';
import type { HeadSorting } from './headSorting.ts';
import { LongTableBody, type RowPlace, type StayingLine } from './LongTableBody.tsx';
import { TableFoot } from './TableFoot.tsx';
import { TableHead } from './TableHead.tsx';
import { CELL, ROW, ROW_GROUP, TABLE } from './tableRoles.ts';
import { type RowLook, TableRow } from './TableRow.tsx';
import { DRAWN_WHOLE } from './useDrawnRows.ts';
import { useFocusInPlace } from './useFocusInPlace.ts';
import { type TickedRows, useTicks } from './useTicks.ts';

/** A line across all columns: the head of the rows below it, what stands in their place, or what belongs to the row above. */
export interface WideLine extends StayingLine {
  /** Keep the same content while nothing changes. */
  readonly wide: ReactNode;
  /** Of its cell. */
  readonly className?: string | undefined;
}

interface DataTableProps<Row extends StayingLine> {
  readonly label: string;
  /** Keep the same columns while nothing changes, or each change draws every row. */
  readonly columns: readonly Column<Row>[];
  /** In their order, below the lines that head them. None until they are loaded. Keep the same list while nothing changes. */
  readonly rows: readonly (Row | WideLine)[] | undefined;
  /** What `useSelection` gives, where rows can be selected. */
  readonly selection?: TickedRows<Row>;
  /** Where a click on a head sorts the rows: by columns that have a `sortKey`. */
  readonly sorting?: HeadSorting;
  /** For rows that aren't cut as the heads are, such as groups. Keep the same columns while nothing changes. */
  readonly columnsOf?: (row: Row) => readonly Column<Row>[] | undefined;
  /** How a row stands out, beside those that are ticked. Keep the same function where there are members. */
  readonly lookOf?: (row: Row) => RowLook | undefined;
  /** For a click anywhere on a row but on its controls. What belongs to the row above it isn't opened. */
  readonly onOpen?: (row: Row) => void;
  /** Unless told, as long as there are neither rows nor a failure. */
  readonly isLoading?: boolean;
  /** A `FailureNotice`: stands above the rows that are there, else in their place. */
  readonly failure?: ReactNode;
  readonly empty?: ReactNode;
  /** Of the box in which it scrolls sideways. `--room` is the height of what stands in place of rows. */
  readonly className?: string;
  /** What it scrolls in otherwise, null until that is there; none for the window. */
  readonly box?: HTMLElement | null;
  /** For rows that leave by being worked on: what is read stays in view when those above it are gone, or back. */
  readonly keepsPlace?: boolean;
}

const NONE: readonly never[] = [];
const TICKS = { width: 40, grows: false };
/** Pixels of usual rows, until they are measured. */
const ROW_HEIGHT = { stacked: 112, flat: 57 };

/**
 * A table of any length. Of a long one, the rows in view are drawn. On phones rows stack.
 *
 *     const COLUMNS: readonly Column<Boat>[] = [
 *       { head: 'Name', width: 160, grows: true, onPhone: 'title', cell: ({ name }) => name },
 *       { head: (boats) => `${boats?.length ?? '—'} boats`, width: 120, cell: ({ harbour }) => harbour },
 *     ];
 *     <DataTable label="Boats" columns={COLUMNS} rows={boats} empty="No boats" />
 */
export function DataTable<Row extends StayingLine>(props: DataTableProps<Row>) {
  const {
    label,
    columns,
    rows: loaded,
    selection,
    sorting,
    columnsOf,
    lookOf,
    onOpen,
    failure,
    isLoading = !loaded && !failure,
    empty,
    className = 'tlm-card',
    box,
    keepsPlace,
  } = props;
  const lines = loaded ?? NONE;
  const rows = useMemo(() => lines.filter((line): line is Row => !('wide' in line)), [lines]);
  const isStacked = useMediaQuery('(width < 48rem)');
  const table = useRef<HTMLTableElement>(null);
  const focusInPlace = useFocusInPlace(table, lines);
  const open = useSteadyCallback((row: Row) => onOpen?.(row));
  const ticked = useMemo(() => (lookOf ? rows.filter((row) => lookOf(row) !== 'member') : rows), [rows, lookOf]);
  const ticks = useTicks(ticked, selection);

  const widths: readonly Pick<Column<Row>, 'width' | 'grows'>[] = selection ? [TICKS, ...columns] : columns;
  const isFixed = columns.some(({ width }) => width) || lines.length > DRAWN_WHOLE;
  const instead = isLoading ? <Spinner size="lg" /> : lines.length === 0 && !failure && empty;

  return (
    // Relative, or hidden words in its far columns widen the page.
    <div className={`tlm-scrollbar relative overflow-x-auto ${className}`}>
      <table
        {...focusInPlace}
        ref={table}
        {...TABLE}
        aria-label={label}
        aria-busy={isLoading}
        aria-rowcount={lines.length + 1}
        className={`tlm-table tlm-data w-full ${isFixed ? 'table-fixed' : ''}`}
        style={{ minWidth: widths.reduce((sum, { width = 0 }) => sum + width, 0) }}
      >
        <colgroup>
          {widths.map(({ width, grows }, at) => (
            <col
              key={at}
              style={{ width: typeof grows === 'number' ? `${grows * 100}%` : grows ? undefined : width }}
            />
          ))}
        </colgroup>
        <TableHead
          columns={columns}
          rows={loaded && rows}
          ticked={ticked}
          selection={selection}
          sorting={sorting}
          isStacked={isStacked}
          isLoading={isLoading}
        />
        {(failure || instead) && (
          <tbody {...ROW_GROUP}>
            <tr {...ROW}>
              <td {...CELL} colSpan={widths.length} className="is-wide">
                {/* In the middle of what is in view of a wide table: the window without what is beside the cell. */}
                <div className="sticky left-3 max-w-full md:w-[calc(100vw-74px)]">
                  {failure}
                  {instead && <div className="grid h-(--room,9rem) place-items-center text-ink-3">{instead}</div>}
                </div>
              </td>
            </tr>
          </tbody>
        )}
        {!isLoading && (
          <LongTableBody
            box={box}
            keepsPlace={keepsPlace}
            lines={lines}
            rowHeight={isStacked ? ROW_HEIGHT.stacked : ROW_HEIGHT.flat}
          >
            {(line, place) =>
              'wide' in line ? (
                <WideRow {...place} wide={line.wide} className={line.className} span={widths.length} />
              ) : (
                <TableRow
                  {...place}
                  row={line}
                  columns={columnsOf?.(line) ?? columns}
                  look={lookOf?.(line)}
                  ticks={ticks}
                  isTicked={selection?.selected.has(line.id) ?? false}
                  afterTick={selection?.selected.has(line.id) && selection.next}
                  onOpen={onOpen && open}
                />
              )
            }
          </LongTableBody>
        )}
        {!isLoading && rows.length > 0 && columns.some(({ sum }) => sum) && (
          <TableFoot columns={columns} rows={rows} hasTicks={selection !== undefined} />
        )}
      </table>
    </div>
  );
}

interface WideRowProps extends RowPlace, Omit<WideLine, 'id' | 'stays'> {
  readonly span: number;
}

const WideRow = memo(function WideRow({ wide, className, span, ...place }: WideRowProps) {
  return (
    <tr {...place} {...ROW}>
      <td {...CELL} colSpan={span} className={`is-wide ${className ?? ''}`}>
        {wide}
      </td>
    </tr>
  );
});
