import { type ChangeEvent, memo, type MouseEvent, type ReactNode } from 'react';
import { isEqualObject } from '#core/lib/equality.ts';
import { Checkbox } from '../forms/Checkbox.tsx';
import type { Column } from './column.ts';
import type { RowPlace } from './LongTableBody.tsx';
import { phoneLabel } from './phoneLabel.ts';
import { CELL, ROW } from './tableRoles.ts';
import { CONTROLS } from './useFocusInPlace.ts';
import type { Ticks } from './useTicks.ts';

/**
 * A row that is edited, or one that belongs to the row above it. A group heads its members: they open like all rows, and
 * are selected with it alone. A total sums up the rows below it. What is left out is pale.
 */
export type RowLook = 'edited' | 'part' | 'group' | 'member' | 'total' | 'omitted';

interface TableRowProps<Row> extends RowPlace {
  readonly row: Row;
  readonly columns: readonly Column<Row>[];
  readonly look: RowLook | undefined;
  readonly onOpen: ((row: Row) => void) | undefined;
  readonly ticks: Ticks<Row> | undefined;
  readonly isTicked: boolean;
  readonly afterTick: ReactNode;
}

const NOT_OPENING = `${CONTROLS}, label, .cursor-default`;
const LOOKS = { number: 'is-num', controls: 'cursor-default' };

function DrawnRow<Row>({ row, columns, look, onOpen, ticks, isTicked, afterTick, ...place }: TableRowProps<Row>) {
  const opens = onOpen !== undefined && look !== 'part';
  const open = () => onOpen?.(row);
  const openByClick = ({ target, currentTarget }: MouseEvent) => {
    // Layers that a cell has opened lie elsewhere in the page. Whoever misses a control means it.
    const isMeant = currentTarget.contains(target as Element) && !(target as Element).closest(NOT_OPENING);
    if (isMeant) open();
  };
  const tickByBox = ({ target, nativeEvent }: ChangeEvent<HTMLInputElement>) =>
    ticks?.onTick(row, target.checked, nativeEvent as PointerEvent);
  const isChosen = isTicked || look === 'edited';
  const className = `${opens ? 'cursor-pointer' : ''} ${isChosen ? 'is-chosen' : ''} ${look && look !== 'edited' ? `is-${look}` : ''}`;
  return (
    // From the keyboard the row is opened with a button in one of its cells.
    // oxlint-disable-next-line jsx-a11y/click-events-have-key-events, jsx-a11y/no-noninteractive-element-interactions
    <tr {...place} {...ROW} className={className} onClick={opens ? openByClick : undefined}>
      {ticks && (
        <td {...CELL} className="is-box cursor-default">
          {look !== 'member' &&
            (ticks.inPlaceOfBox?.(row) || (
              <Checkbox aria-label={`Select ${ticks.nameOf(row)}`} checked={isTicked} onChange={tickByBox} />
            ))}
          {afterTick}
        </td>
      )}
      {columns.map(({ head, span, kind, onPhone, cell }, at) => (
        <td
          key={at}
          {...CELL}
          colSpan={span}
          className={`${kind ? LOOKS[kind] : ''} ${onPhone ? `is-${onPhone}` : ''}`}
          data-label={phoneLabel({ head, onPhone })}
        >
          {cell(row, open)}
        </td>
      ))}
    </tr>
  );
}

/** Records that are loaded anew are other objects, mostly with the same values. */
function isSame<Row>({ row: before, ...rest }: TableRowProps<Row>, { row, ...now }: TableRowProps<Row>): boolean {
  const former: Readonly<Record<string, unknown>> = rest;
  return Object.entries(now).every(([key, value]) => value === former[key]) && isEqualObject(before, row);
}

/** A row of a `DataTable`. It is drawn again when its own values change, or its tick. */
export const TableRow = memo(DrawnRow, isSame) as typeof DrawnRow;
