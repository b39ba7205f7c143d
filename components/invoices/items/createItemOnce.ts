import { createOnce, type Unanswered } from '#core/api/createOnce.ts';
import { isStillThere } from '#core/api/isStillThere.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { ItemKind } from './itemKinds.ts';

export interface SentItem<Terms> {
  readonly terms: Terms;
  /** The items that there were before. */
  readonly known: readonly number[];
  /** The deleted one that comes back. */
  readonly former?: number;
}

/** Gives what creates an item once, though the answer to a try may be lost. */
export function createItemOnce<Item extends { readonly id: number }, Terms extends object>(
  kind: ItemKind<Item, Terms>,
  unanswered?: Unanswered<SentItem<Terms>>,
) {
  return createOnce<SentItem<Terms>, { readonly items: readonly Item[] }>(
    ({ terms, former }) => kind.create(terms, former),
    async (tried, wanted) => {
      const answer = await kind.list();
      if (!answer.success) return answer;
      const made = answer.items.find(
        (item) => !tried.known.includes(item.id) && isEqualObject(kind.termsOf(item), tried.terms),
      );
      if (!made) return undefined;
      if (isEqualObject(tried.terms, wanted.terms)) return { success: true, items: [made] };
      const removal = await kind.remove(made.id); // what is wanted by now takes its place
      return isStillThere(removal) ? removal : undefined;
    },
    unanswered,
  );
}
