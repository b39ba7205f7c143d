/*
 * Draws the head row of a table: a box that ticks all rows, the columns' heads, and the means to
 * sort. Wide tables sort by buttons in the heads, stacked ones by a `SortChoice` in a cell at the
 * end. Ticks and sorting belong to the caller; clicks go out through `selection` and `sorting`.
 */
import type { Id } from '#core/lib/sameId.ts';
import { Checkbox } from '../forms/Checkbox.tsx';
import { HoverTooltip } from '../overlay/HoverTooltip.tsx';
import type { Column } from './column.ts';
import type { HeadSorting } from './headSorting.ts';
import { SortButton } from './SortButton.tsx';
import { SortChoice } from './SortChoice.tsx';
import { CELL, HEAD, ROW, ROW_GROUP } from './tableRoles.ts';
import type { TickedRows } from './useTicks.ts';

interface TableHeadProps<Row extends { readonly id: Id }> {
  readonly columns: readonly Column<Row>[];
  /**
   * Goes, with `isLoading`, to heads that are functions, which must therefore cope with undefined.
   */
  readonly rows: readonly Row[] | undefined;
  /** Those that have a tick of their own. */
  readonly ticked: readonly Row[];
  /**
   * Without it there is no cell for ticks. With `hasAll` false the cell stays but is empty, so
   * that heads and columns keep in line.
   */
  readonly selection: TickedRows<Row> | undefined;
  readonly sorting: HeadSorting | undefined;
  /** As on phones. */
  readonly isStacked: boolean;
  readonly isLoading: boolean;
}

/** The heads of a `DataTable`. On phones those stay that concern all rows. */
export function TableHead<Row extends { readonly id: Id }>({
  columns,
  rows,
  ticked,
  selection,
  sorting,
  isStacked,
  isLoading,
}: TableHeadProps<Row>) {
  /** On phones no other head stays beside the box. */
  const isAlone = !columns.some(({ head }) => typeof head === 'function');
  // `sorting` itself is still needed when stacked, for `aria-sort` and for `SortChoice`.
  const sortsByHead = isStacked ? undefined : sorting;
  return (
    <thead {...ROW_GROUP}>
      <tr {...ROW} aria-rowindex={1}>
        {selection && (selection.hasAll ?? true) && (
          <th {...HEAD} className="is-kept">
            <label className="flex items-center gap-3 md:contents">
              <AllBox ids={ticked.map(({ id }) => id)} {...selection} />
              {isAlone && <span className="md:hidden">Select all</span>}
            </label>
          </th>
        )}
        {selection?.hasAll === false && <td {...CELL} />}
        {columns.map(({ head, mark, hint, kind, sortKey }, at) => {
          const text = typeof head === 'function' ? head(rows, isLoading) : head;
          // The first check matters: a column without a key would otherwise equal a missing
          // `sorting?.key` and count as sorted.
          const isSorted = sortKey !== undefined && sorting?.key === sortKey;
          const content =
            sortKey && sortsByHead ? (
              <SortButton sortKey={sortKey} sorting={sortsByHead}>
                {text}
              </SortButton>
            ) : (
              text
            );
          return (
            <th
              key={at}
              {...HEAD}
              aria-sort={isSorted ? (sorting!.direction === 'asc' ? 'ascending' : 'descending') : undefined}
              className={`${kind === 'number' ? 'is-num' : ''} ${typeof head === 'function' ? 'is-kept' : ''}`}
            >
              {mark}
              {hint ? <HoverTooltip text={hint}>{content}</HoverTooltip> : content}
            </th>
          );
        })}
        {isStacked && sorting && (
          <td {...CELL} className="is-kept ml-auto">
            <SortChoice columns={columns} sorting={sorting} />
          </td>
        )}
      </tr>
    </thead>
  );
}

interface AllBoxProps extends Pick<TickedRows<{ readonly id: Id }>, 'selected' | 'select' | 'selectAll' | 'allLabel'> {
  readonly ids: readonly Id[];
}

/**
 * The default of `selectAll` uses `ids` and `select`, so it has to stand after them. It ticks just
 * the rows given here; a `selectAll` from the caller takes its place.
 */
function AllBox({
  ids,
  selected,
  select,
  selectAll = (isSelected) => select(ids, isSelected),
  allLabel = 'Select all',
}: AllBoxProps) {
  // Counts within `ids`, since `selected` may hold others: with ids 1, 2, 3 and 2 and 9 selected
  // it is 1, and the box shows the state in between.
  const count = ids.filter((id) => selected.has(id)).length;
  // Without `count > 0` an empty table would show a ticked box, as 0 equals 0.
  const isAll = count > 0 && count === ids.length;
  return (
    <Checkbox
      aria-label={allLabel}
      checked={isAll}
      indeterminate={count > 0 && !isAll}
      onChange={({ target }) => selectAll(target.checked)}
    />
  );
}
