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
  /** For rows whose cells depend on one another. */
  correct: (read: Data, former: ReviewRow<Data>) => Data = withCorrections,
): Review<Data> {
  const corrected = new Map(former && [...former.away, ...former.rows.filter(isCorrected)].map((row) => [row.id, row]));
  const ids = new Set(read.map(({ id }) => id));
  const away = [...corrected.values()].filter(({ id }) => !ids.has(id));
  const rows = read
    .filter(({ id }) => !former?.removed.has(id))
    .map((row) => {
      const before = corrected.get(row.id);
      return { ...row, data: before ? correct(row.read, before) : row.read };
    });
  if (rows.length > 0) return { rows, removed: former?.removed ?? new Set(), away };
  return { rows: read.map((row) => ({ ...row, data: row.read })), removed: new Set(), away }; // who removed all begins anew
}

export function changeRow<Data extends Cells>(review: Review<Data>, id: number, changes: Partial<Data>): Review<Data> {
  const at = review.rows.findIndex((row) => row.id === id);
  const row = review.rows[at];
  return row ? { ...review, rows: review.rows.with(at, withChanges(row, changes)) } : review;
}

/** Changes all rows that are meant at once. */
export function changeRows<Data extends Cells>(
  review: Review<Data>,
  isMeant: (row: ReviewRow<Data>) => boolean,
  changesOf: (row: ReviewRow<Data>) => Partial<Data>,
): Review<Data> {
  return { ...review, rows: review.rows.map((row) => (isMeant(row) ? withChanges(row, changesOf(row)) : row)) };
}

function withChanges<Data extends Cells>(row: ReviewRow<Data>, changes: Partial<Data>): ReviewRow<Data> {
  const data = { ...row.data, ...changes };
  return { ...row, data: isEqualObject(data, row.read) ? row.read : data };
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

function withCorrections<Data extends Cells>(read: Data, former: ReviewRow<Data>): Data {
  const typed = Object.entries(former.data).filter(
    ([field, value]) => value !== former.read[field] && isEqualObject(former.read[field], read[field]),
  );
  return typed.length > 0 ? { ...read, ...Object.fromEntries(typed) } : read;
}
