import type { Id } from '#core/lib/sameId.ts';

/** Each record once: the first of those with the same id. */
export function uniqueById<Item extends { readonly id: Id }>(items: readonly Item[]): Item[] {
  const byId = new Map<string, Item>();
  for (const item of items) {
    if (!byId.has(String(item.id))) byId.set(String(item.id), item);
  }
  return [...byId.values()];
}
