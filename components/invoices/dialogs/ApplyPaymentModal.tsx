import type { Invoice } from '#core/records/invoice.ts';

interface ApplyPaymentModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  readonly invoice: Invoice;
  /** What the client has to pay by the document in view, where the opener shows one; else the stored sum counts. */
  readonly amount?: number;
  /** Gets the invoice once the server has the change. */
  readonly onUpdateItem: (invoice: Invoice) => void;
}

/** Records what came in for an invoice, and lists it. */
export function ApplyPaymentModal(_: ApplyPaymentModalProps) {
  return null;
}
