import { useContext } from 'react';
import type { ItemKind } from '#components/invoices/items/itemKinds.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

/** Brings the items of a kind into the store as the server has them by now. */
export function useLoadedItems<Item extends { readonly id: number }, Terms extends object>(
  kind: ItemKind<Item, Terms>,
): void {
  const store = useContext(StoreContext)!;
  useRequest('items', async (signal) => {
    const answer = await kind.list(signal);
    if (answer.success && !signal.aborted) kind.change(store, () => answer.items);
    return answer;
  });
}
