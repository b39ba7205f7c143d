import type { Id } from '../lib/sameId.ts';
import type { Identified } from './lists.ts';
import { memoizeByList } from './memoizeByList.ts';

const byId = memoizeByList((rows: readonly Identified[]) => new Map(rows.map((row) => [String(row.id), row])));

/** For what many rows look for in the same list. */
export const findById = <Row extends Identified>(rows: readonly Row[], id: Id | null | undefined) =>
  byId(rows).get(String(id)) as Row | undefined;
