import type { Invoice } from '#core/records/invoice.ts';

interface InvoiceNoteModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  readonly invoice: Invoice;
  /** Gets the invoice once the server has the change. */
  readonly onUpdateItem: (invoice: Invoice) => void;
}

/** Asks what to remember of an invoice. */
export function InvoiceNoteModal(_: InvoiceNoteModalProps) {
  return null;
}
