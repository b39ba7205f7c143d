import { isEqualObject } from '../lib/equality.ts';
import type { Identified } from './lists.ts';

/**
 * A list in view as the server gives it, in its order. Whatever has changed, come or gone here since the request was
 * sent is newer than the answer. A row that is as it was stays the same record, so that it isn't drawn again.
 */
export function takeLoaded<Row extends Identified>(
  loaded: readonly Row[],
  now: readonly Row[],
  before: readonly Row[],
): readonly Row[] {
  const current = byId(now);
  const former = byId(before);
  const taken = loaded.flatMap((row) => {
    const known = current.get(row.id);
    if (known !== former.get(row.id)) return known ?? [];
    return known && isEqualObject(known, row) ? known : row;
  });
  const ids = new Set(loaded.map(({ id }) => id));
  return [...now.filter(({ id }) => !former.has(id) && !ids.has(id)), ...taken];
}

const byId = <Row extends Identified>(rows: readonly Row[]) => new Map(rows.map((row) => [row.id, row]));
