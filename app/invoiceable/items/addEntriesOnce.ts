import { createOnce, type Unanswered } from '#core/api/createOnce.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { RecurringItem } from '#core/records/invoice.ts';
import { getInvoiceableItems } from '#core/services/invoiceableItems.ts';
import { addRecurringItemTimers } from '#core/services/recurringItems.ts';

export interface SentEntries {
  readonly items: readonly Pick<RecurringItem, 'id' | 'project_id' | 'description'>[];
  /** What waited for an invoice before. */
  readonly known: readonly number[];
}

/** Bills recurring items once more, and only once, though the answer to a try may be lost. */
export async function addEntriesOnce(items: SentEntries['items'], unanswered: Unanswered<SentEntries>) {
  const before = await getInvoiceableItems();
  if (!before.success) return before;
  const waiting = before.invoiceable_items;
  const add = createOnce<SentEntries, object>(
    (sent) => addRecurringItemTimers({ recurring_item_ids: sent.items.map(({ id }) => id) }),
    async (tried, wanted) => {
      const [first] = tried.items; // all of them were added, or none
      const hasArrived = waiting.some(
        ({ id, project_id, description }) =>
          !tried.known.includes(id) && project_id === first?.project_id && description === first.description,
      );
      if (!hasArrived) return undefined;
      if (isEqualObject(tried.items, wanted.items)) return { success: true };
      unanswered.set(undefined); // what is wanted by now are others
      return ownRefusal('What you added before has arrived after all. Tick only what is missing.');
    },
    unanswered,
  );
  return (await add({ items, known: waiting.map(({ id }) => id) })).answer;
}
