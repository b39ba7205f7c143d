import type { ReactNode } from 'react';

/** All that a `DataTable` knows of one of its columns. */
export interface Column<Row> {
  /**
   * A function tells of all rows, such as their sum, and stays above them on phones. It gets none until they are loaded,
   * and is told whether they are still awaited.
   */
  readonly head: ReactNode | ((rows: readonly Row[] | undefined, isLoading: boolean) => ReactNode);
  /** Stands before the head, such as the colour that the column has in a chart. */
  readonly mark?: ReactNode;
  /** By which the table's `sorting` knows it. Without one, rows can't be sorted by this column. */
  readonly sortKey?: string;
  /** Explains the head while the pointer is over it. */
  readonly hint?: string;
  /** Pixels. Only a short table can do without, whose columns then follow their content. */
  readonly width?: number;
  /** Columns that grow share what is left. A number is the part of the table that one takes. */
  readonly grows?: boolean | number;
  /** How many columns of the table its cell takes, in rows with columns of their own. */
  readonly span?: number;
  /** Text unless told. A click beside controls doesn't open the row. */
  readonly kind?: 'number' | 'controls';
  /**
   * Its place in a row on phones. The title comes first, the key figure at its right. The others follow as there is room:
   * a subtitle takes what is left of its line, a bar also when that is little, a fact has its head before it, an end stands
   * at the right, and what is whole has a line of its own. Two halves share one. A third has its head above it, three in a
   * line. Each line comes below them, in a line of its own, too, and so does a foot, beside the end. What is off is there
   * for who hears the table.
   */
  readonly onPhone?:
    | 'title'
    | 'key'
    | 'subtitle'
    | 'bar'
    | 'fact'
    | 'third'
    | 'end'
    | 'whole'
    | 'half'
    | 'line'
    | 'foot'
    | 'off';
  /** Its cell in a last row, which sums up all others and stands there as soon as a column has one. */
  readonly sum?: (rows: readonly Row[]) => ReactNode;
  /** `open` is for the button that opens the row from the keyboard. */
  readonly cell: (row: Row, open: () => void) => ReactNode;
}
