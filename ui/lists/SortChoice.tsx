/*
 * Offers the sortable columns in a select, with a button for the direction beside it once a sort
 * key is set. Both call `onSort`: the select with the chosen key, the button with the current one
 * again, as a click on a sorted head does. Columns without a `sortKey` are left out, and a head
 * that isn't plain text is listed by its key.
 */
import { IconButton } from '../forms/IconButton.tsx';
import { SelectInput } from '../forms/SelectInput.tsx';
import type { Column } from './column.ts';
import type { HeadSorting } from './headSorting.ts';
import { ARROWS } from './SortButton.tsx';

interface SortChoiceProps<Row> {
  readonly columns: readonly Column<Row>[];
  readonly sorting: HeadSorting;
}

/** Sorts a table on phones, where rows stack below no heads. */
export function SortChoice<Row>({ columns, sorting: { key, direction, onSort } }: SortChoiceProps<Row>) {
  return (
    <span className="flex items-center gap-1">
      <SelectInput size="sm" aria-label="Sort by" value={key ?? ''} onChange={({ target }) => onSort(target.value)}>
        {key === undefined && <option value="">Sort by</option>}
        {columns.map(
          ({ sortKey, head }) =>
            sortKey && (
              <option key={sortKey} value={sortKey}>
                {typeof head === 'string' ? head : sortKey}
              </option>
            ),
        )}
      </SelectInput>
      {key !== undefined && (
        <IconButton
          Icon={ARROWS[direction]}
          label={direction === 'asc' ? 'Ascending' : 'Descending'}
          onClick={() => onSort(key)}
        />
      )}
    </span>
  );
}
