import type { Invoice } from '#core/records/invoice.ts';
import type { Refusal } from '#ui/forms/refusal.ts';

interface FindInvoiceModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** Resolves to why it was refused, else to nothing: the dialog closes then. */
  readonly onConfirm: (invoice: Invoice) => Promise<Refusal | void>;
}

/** Finds an invoice to add something to. */
export function FindInvoiceModal(_: FindInvoiceModalProps) {
  return null;
}
