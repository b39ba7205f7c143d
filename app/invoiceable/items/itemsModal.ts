import type { InvoiceableFilter } from '#core/services/timerLists.ts';

/** What the page tells its dialogs of items. */
export interface ItemsModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** What the page's list was asked for: the dialogs say when that hides what they add. */
  readonly filter: InvoiceableFilter | undefined;
  /** Loads that list again. */
  readonly onAdded: () => void;
}
