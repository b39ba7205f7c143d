interface Row {
  readonly key: string;
}

/** The same rows, with what `change` gives for one of them. */
export const changeRow = <One extends Row>(
  rows: readonly One[],
  key: string,
  change: (row: One) => Partial<One>,
): readonly One[] => rows.map((row) => (row.key === key ? { ...row, ...change(row) } : row));

/** Swaps a row with its neighbour: the next one for 1, the one before for -1. */
export function moveRow<One extends Row>(rows: readonly One[], key: string, by: 1 | -1): readonly One[] {
  const at = rows.findIndex((row) => row.key === key);
  const [row, neighbour] = [rows[at], rows[at + by]];
  return row && neighbour ? rows.with(at, neighbour).with(at + by, row) : rows;
}
