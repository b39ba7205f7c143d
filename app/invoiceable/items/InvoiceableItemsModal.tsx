import type { ItemsModalProps } from './RecurringItemsModal.tsx';

/** Amounts that are billed once and are no time: entries of the page's list. The page has loaded them into the store. */
export function InvoiceableItemsModal(_: ItemsModalProps) {
  return null;
}
