import type { InvoiceAccount } from '#core/records/invoiceReport.ts';

interface InvoiceSettingsModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  readonly account: InvoiceAccount;
  /** Gets the company as all of its invoices name it by now. */
  readonly onSaved: (account: InvoiceAccount) => void;
}

/** Edits what every invoice of the company says of the company itself. */
export function InvoiceSettingsModal(_: InvoiceSettingsModalProps) {
  return null;
}
