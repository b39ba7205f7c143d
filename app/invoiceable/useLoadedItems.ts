/*
 * Requests the invoiceable and the recurring items and copies each answer into the app's store,
 * where other components can read them. It returns nothing.
 */
import { useEffect } from 'react';
import { getInvoiceableItems } from '#core/services/invoiceableItems.ts';
import { getRecurringItems } from '#core/services/recurringItems.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

/** Has what can be billed besides time in the store. */
export function useLoadedItems(): void {
  const { setItem } = useAppContext();
  const { data: single } = useRequest('invoiceable items', getInvoiceableItems);
  const { data: recurring } = useRequest('recurring items', getRecurringItems);
  // Each list has its own effect, so one is stored without waiting for the other. Until its answer
  // is there, the store is left as it was.
  useEffect(() => {
    if (single) setItem('invoiceItems', single.invoiceable_items);
  }, [single, setItem]);
  useEffect(() => {
    if (recurring) setItem('recurringItems', recurring.recurring_items);
  }, [recurring, setItem]);
}
