import type { ReviewRow } from './reviewRows.ts';
import type { CellErrors } from './ReviewTable.tsx';

export interface WrongRows {
  readonly count: number;
  readonly first?: { readonly at: number; readonly field: string };
}

type Data = ReviewRow['data'];

/** Gives what finds the rows that can't be imported as they are: with a letter typed into one, only that one is checked. */
export function wrongRowsFinder<Row extends Data>(
  check: (data: Row) => CellErrors,
): (rows: readonly { readonly data: Row }[]) => WrongRows {
  const known = new WeakMap<Row, { readonly field: string | undefined }>();
  const judge = (data: Row) => {
    const [field] = Object.entries(check(data)).find(([, error]) => error) ?? [];
    const judged = { field };
    known.set(data, judged);
    return judged;
  };
  return (rows) => {
    const wrong = rows.flatMap(({ data }, at) => {
      const { field } = known.get(data) ?? judge(data);
      return field === undefined ? [] : { at, field };
    });
    return { count: wrong.length, ...(wrong[0] && { first: wrong[0] }) };
  };
}
