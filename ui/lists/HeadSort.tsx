import { ArrowDown, ArrowUp } from 'lucide-react';
import type { ReactNode } from 'react';
import type { SortDirection } from '#core/records/sortDirection.ts';
import { IconButton } from '../forms/IconButton.tsx';
import { SelectInput } from '../forms/SelectInput.tsx';
import type { Column } from './column.ts';

/** The order of a table's rows, and what a click on a head asks for. Whoever lists the rows sorts them. */
export interface HeadSorting {
  /** The `sortKey` of a column; none while they have an order of their own. */
  readonly key: string | undefined;
  readonly direction: SortDirection;
  readonly onSort: (key: string) => void;
}

interface SortButtonProps {
  readonly sortKey: string;
  readonly sorting: HeadSorting;
  readonly children: ReactNode;
}

const ARROWS = { asc: ArrowUp, desc: ArrowDown } as const;

/** The head of a column by which rows can be sorted. */
export function SortButton({ sortKey, sorting: { key, direction, onSort }, children }: SortButtonProps) {
  const Arrow = ARROWS[direction];
  const isSorted = key === sortKey;
  return (
    <button
      type="button"
      className={`tlm-target inline-flex items-center gap-1 font-medium hover:text-ink ${isSorted ? 'text-primary-ink' : ''}`}
      onClick={() => onSort(sortKey)}
    >
      {children}
      {isSorted && <Arrow className="tlm-i tlm-i-14" />}
    </button>
  );
}

interface SortChoiceProps<Row> {
  readonly columns: readonly Column<Row>[];
  readonly sorting: HeadSorting;
}

/** The same on phones, where rows stack below no heads. */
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
