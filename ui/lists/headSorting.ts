import type { SortDirection } from '#core/records/sortDirection.ts';

/** The order of a table's rows, and what a click on a head asks for. Whoever lists the rows sorts them. */
export interface HeadSorting {
  /** The `sortKey` of a column; none while they have an order of their own. */
  readonly key: string | undefined;
  readonly direction: SortDirection;
  readonly onSort: (key: string) => void;
}
