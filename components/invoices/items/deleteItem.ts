import { isStillThere } from '#core/api/isStillThere.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { offerUndoUntilDone } from '#ui/toasts/offerUndoUntilDone.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { createItemOnce } from './createItemOnce.ts';
import type { ItemKind } from './itemKinds.ts';

/** Those that were pressed: a second press joins the first, or "Undo" would bring an item back twice. */
const deleted = new WeakSet<object>();

const WORDS = { message: 'Delete item successfully.', failureText: 'Failed to delete item.' };

/**
 * Deletes an item, which can be taken back. `onChanged` is called each time that the server has changed its list, with the
 * item once it is back.
 */
export async function deleteItem<Item extends { readonly id: number }, Terms extends object>(
  kind: ItemKind<Item, Terms>,
  item: Item,
  store: AppStore,
  onChanged: (again?: Item) => void = () => {},
  words: Partial<typeof WORDS> = {},
): Promise<void> {
  const { message, failureText } = { ...WORDS, ...words };
  if (deleted.has(item)) return;
  deleted.add(item);
  const answer = await holdWindowFor(kind.remove(item.id));
  if (isStillThere(answer)) {
    deleted.delete(item);
    return toastFailure(answer, failureText);
  }
  let place = 0;
  let known: readonly number[] = [];
  kind.change(store, (items) => {
    place = items.findIndex(({ id }) => id === item.id);
    const others = items.filter(({ id }) => id !== item.id);
    known = others.map(({ id }) => id);
    return others;
  });
  onChanged();

  const create = createItemOnce(kind);
  const undo = async () => {
    const made = await create({ terms: kind.termsOf(item), known, former: item.id });
    if (made.outcome !== 'done') return made.answer;
    const again = made.answer.items[0]!;
    kind.change(store, (items) => items.filter(({ id }) => id !== again.id).toSpliced(Math.max(place, 0), 0, again));
    onChanged(again);
    return made.answer;
  };
  offerUndoUntilDone({ message, undo, failureText: "Couldn't bring that item back." });
}
