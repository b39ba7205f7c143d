/** Gives a record new values for some fields. Records are never changed in place, since answers may hold them. */
export function change<Row extends object>(rows: Row[], row: Row, fields: Partial<Row>): Row {
  const place = rows.indexOf(row);
  if (place < 0) throw new Error('This record was changed or removed meanwhile.');
  const changed = { ...row, ...fields };
  rows[place] = changed;
  return changed;
}

/** One page of a list, counted from 1. */
export function pageOf<Row>(rows: readonly Row[], page: unknown, size: number) {
  const current_page = Math.max(1, Math.trunc(Number(page)) || 1);
  return {
    rows: rows.slice((current_page - 1) * size, current_page * size),
    current_page,
    last_page: Math.max(1, Math.ceil(rows.length / size)),
  };
}

/** The id of the next record in a list that numbers them. */
export function nextId(rows: readonly { readonly id: number }[]): number {
  return rows.reduce((highest, { id }) => Math.max(highest, id), 0) + 1;
}
