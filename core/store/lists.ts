import { sameId, type Id } from '../lib/sameId.ts';
import { withoutStandIns } from '../records/record.ts';

export interface Identified {
  readonly id: Id;
}

/** Lays an entity's fields over the row with its id, or appends it. */
export function upsert<Row extends Identified>(
  rows: readonly Row[],
  entity: Partial<Row> & Identified,
): readonly Row[] {
  const changed = changeRow(rows, entity.id, () => entity);
  return changed === rows ? [...rows, entity as unknown as Row] : changed;
}

/** Adds those of `more` whose id is not among the rows yet. */
export function addMissing<Row extends Identified>(
  rows: readonly Row[],
  more: readonly Row[],
  append = true,
): readonly Row[] {
  const ids = new Set(rows.map((row) => String(row.id)));
  const missing = more.filter((row) => !ids.has(String(row.id)));
  if (missing.length === 0) return rows;
  return append ? [...rows, ...missing] : [...missing, ...rows];
}

/** Lays the fields that `change` gives over the row with this id; the same list when there is none. */
export function changeRow<Row extends Identified>(
  rows: readonly Row[],
  id: Id | null | undefined,
  change: (row: Row) => Partial<Row>,
): readonly Row[] {
  const at = rows.findIndex((row) => sameId(row.id, id));
  const row = rows[at];
  // The row keeps its own form of the id, which others compare with.
  return row ? rows.with(at, { ...row, ...withoutStandIns(change(row)), id: row.id }) : rows;
}
