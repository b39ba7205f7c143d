import type { InvoiceableFilter } from '#core/services/timerLists.ts';

export interface ItemsModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** What the page's list was asked for: the dialog says when that hides what it added. */
  readonly filter: InvoiceableFilter | undefined;
  /** Loads that list again. */
  readonly onAdded: () => void;
}

/** Amounts that are billed again and again. The page has loaded them into the store. */
export function RecurringItemsModal(_: ItemsModalProps) {
  return null;
}
