import { isEqualObject } from '#core/lib/equality.ts';

export type Cells = Readonly<Record<string, unknown>>;

/** A row that somebody looks over before it is imported. */
export interface ReviewRow<Data extends Cells = Cells> {
  /** Its place in the file. */
  readonly id: number;
  /** As it was read. */
  readonly read: Data;
  /** As it is to be imported. */
  readonly data: Data;
}

export interface Review<Data extends Cells = Cells> {
  readonly rows: readonly ReviewRow<Data>[];
  readonly removed: ReadonlySet<number>;
  /** Corrected rows that the file doesn't give while its columns are paired otherwise. */
  readonly away: readonly ReviewRow<Data>[];
}

/**
 * Begins a review. After a former one of the same file, what was typed there stays in the cells that say the same as they
 * did then, and removed rows stay away.
 */
export function beginReview<Data extends Cells>(
  read: readonly Pick<ReviewRow<Data>, 'id' | 'read'>[],
  former?: Review<Data>,
): Review<Data> {
  const corrected = new Map(former && [...former.away, ...former.rows.filter(isCorrected)].map((row) => [row.id, row]));
  const ids = new Set(read.map(({ id }) => id));
  const away = [...corrected.values()].filter(({ id }) => !ids.has(id));
  const rows = read
    .filter(({ id }) => !former?.removed.has(id))
    .map((row) => ({ ...row, data: withCorrections(row.read, corrected.get(row.id)) }));
  if (rows.length > 0) return { rows, removed: former?.removed ?? new Set(), away };
  return { rows: read.map((row) => ({ ...row, data: row.read })), removed: new Set(), away }; // who removed all begins anew
}

export function changeRow<Data extends Cells>(review: Review<Data>, id: number, changes: Partial<Data>): Review<Data> {
  const at = review.rows.findIndex((row) => row.id === id);
  const row = review.rows[at];
  if (!row) return review;
  const data = { ...row.data, ...changes };
  return { ...review, rows: review.rows.with(at, { ...row, data: isEqualObject(data, row.read) ? row.read : data }) };
}

export function removeRow<Data extends Cells>(review: Review<Data>, id: number): Review<Data> {
  const rows = review.rows.filter((row) => row.id !== id);
  return { ...review, rows, removed: new Set([...review.removed, id]) };
}

/** Whether somebody's work would be lost with it. */
export function hasCorrections(review: Review | undefined): boolean {
  return review !== undefined && (review.removed.size > 0 || review.rows.some(isCorrected));
}

const isCorrected = ({ read, data }: ReviewRow) => data !== read;

function withCorrections<Data extends Cells>(read: Data, former: ReviewRow<Data> | undefined): Data {
  if (!former) return read;
  const typed = Object.entries(former.data).filter(
    ([field, value]) => value !== former.read[field] && isEqualObject(former.read[field], read[field]),
  );
  return typed.length > 0 ? { ...read, ...Object.fromEntries(typed) } : read;
}
