import { isEqualObject } from '../lib/equality.ts';
import { addMissing, type Identified } from './lists.ts';

interface Known<Row> {
  readonly now: readonly Row[];
  /** When the request was sent: what has changed, come or gone since then is newer than the answer. */
  readonly before: readonly Row[];
}

/**
 * Brings the known rows up to what the server answers. Those that it lacks are gone where `isCovered` says that it would
 * have them. One that is the same as before stays the same record, so that nothing is drawn again.
 */
export function mergeLoaded<Row extends Identified>(
  { now, before }: Known<Row>,
  answer: readonly Row[],
  isCovered: (row: Row) => boolean = () => false,
): readonly Row[] {
  const loaded = byId(answer);
  const current = byId(now);
  const former = byId(before);
  const isNewer = ({ id }: Row) => current.get(String(id)) !== former.get(String(id));
  const kept = now.flatMap((row) => {
    if (isNewer(row)) return row;
    const update = loaded.get(String(row.id));
    if (!update) return isCovered(row) ? [] : row;
    const updated = { ...row, ...update, id: row.id };
    return isEqualObject(updated, row) ? row : updated;
  });
  // Pages overlap when something has come between them.
  return addMissing(
    kept,
    [...loaded.values()].filter((row) => !isNewer(row)),
  );
}

function byId<Row extends Identified>(rows: readonly Row[]): ReadonlyMap<string, Row> {
  return new Map(rows.map((row) => [String(row.id), row]));
}
