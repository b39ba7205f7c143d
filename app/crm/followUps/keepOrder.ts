import type { Id } from '#core/lib/sameId.ts';

/** The items of a list in the order in which they are shown already; new ones come last. */
export function keepOrder<Item extends { readonly id: Id }>(
  shown: readonly Item[],
  sorted: readonly Item[],
): readonly Item[] {
  const places = new Map(shown.map(({ id }, place) => [id, place]));
  const placeOf = ({ id }: Item) => places.get(id) ?? shown.length;
  return sorted.toSorted((one, other) => placeOf(one) - placeOf(other));
}
