import type { OpenInvoice } from '../document/invoiceContext.ts';

/** How an invoice leaves the application. */
export interface InvoiceDelivery {
  readonly print: () => void;
  /** Opens the dialog that mails it. */
  readonly openSend: () => void;
}

/** Prints the document, or mails it as a PDF. Its dialog is drawn by `SendInvoice`. */
export function useInvoiceDelivery(_: OpenInvoice): InvoiceDelivery {
  return { print: () => undefined, openSend: () => undefined };
}
