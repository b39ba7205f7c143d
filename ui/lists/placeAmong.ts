import type { Id } from '#core/lib/sameId.ts';

type Rows = readonly { readonly id: Id }[];

/** Where a list goes on for who has read it up to a row that may be gone: at the next one that is still there. */
export function placeAmong(now: Rows, before: Rows, index: number): number {
  const places = new Map(now.map(({ id }, at) => [id, at]));
  const next = before.slice(index).find(({ id }) => places.has(id));
  if (next) return places.get(next.id)!;
  const last = before.slice(0, index).findLast(({ id }) => places.has(id));
  return last ? places.get(last.id)! + 1 : 0;
}
