/** Gives a record new values for some fields. Records are never changed in place, since answers may hold them. */
export function change<Row extends object>(rows: Row[], row: Row, fields: Partial<Row>): Row {
  const place = rows.indexOf(row);
  if (place < 0) throw new Error('This record was changed or removed meanwhile.');
  const changed = { ...row, ...fields };
  rows[place] = changed;
  return changed;
}

/** The id of the next record in a list that numbers them. */
export function nextId(rows: readonly { readonly id: number }[]): number {
  return Math.max(0, ...rows.map(({ id }) => id)) + 1;
}
