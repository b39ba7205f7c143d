import { createItemOnce, type SentItem } from '#components/invoices/items/createItemOnce.ts';
import type { ItemKind } from '#components/invoices/items/itemKinds.ts';
import { keptAsText } from '#core/api/createOnce.ts';
import { explained } from '#core/api/explained.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import type { FormDraft } from '#ui/forms/useFormDraft.ts';

/** Creates the item of a form, and has it in the store. Resolves to why it was refused, else to nothing. */
export async function addItem<Item extends { readonly id: number }, Terms extends object>(
  kind: ItemKind<Item, Terms>,
  terms: Terms,
  present: readonly Item[],
  draft: FormDraft,
  store: AppStore,
): Promise<Refusal | void> {
  const create = createItemOnce(kind, keptAsText<SentItem<Terms>>(draft.sent));
  const { outcome, answer } = await create({ terms, known: present.map(({ id }) => id) });
  if (outcome !== 'done') return explained(answer);
  const made = answer.items[0]!;
  draft.forget();
  kind.change(store, (items) => [...items.filter(({ id }) => id !== made.id), made]);
}
