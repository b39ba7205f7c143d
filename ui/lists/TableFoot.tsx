/*
 * Draws one cell per column and fills it with what the column's `sum` makes of the rows. A column
 * without `sum` still gets its empty cell, or later sums would slip under the wrong heads.
 */
import type { Column } from './column.ts';
import { phoneLabel } from './phoneLabel.ts';
import { CELL, ROW, ROW_GROUP } from './tableRoles.ts';

interface TableFootProps<Row> {
  readonly columns: readonly Column<Row>[];
  readonly rows: readonly Row[];
  /**
   * Adds an empty cell in front, below the tick boxes, for the same reason.
   */
  readonly hasTicks: boolean;
}

/** The last row of a `DataTable`, which sums up the others. */
export function TableFoot<Row>({ columns, rows, hasTicks }: TableFootProps<Row>) {
  return (
    <tfoot {...ROW_GROUP}>
      <tr {...ROW}>
        {hasTicks && <td {...CELL} />}
        {columns.map(({ head, kind, onPhone, sum }, at) => (
          <td
            key={at}
            {...CELL}
            className={`${kind === 'number' ? 'is-num' : ''} ${onPhone ? `is-${onPhone}` : ''}`}
            data-label={phoneLabel({ head, onPhone })}
          >
            {sum?.(rows)}
          </td>
        ))}
      </tr>
    </tfoot>
  );
}
