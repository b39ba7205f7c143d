import type { Invoice } from '#core/records/invoice.ts';

/** What the window of an invoice tells the one that it was opened from. */
export type InvoiceMessage =
  | { readonly type: 'invoice-updated'; readonly invoice: Invoice }
  | { readonly type: 'invoice-deleted'; readonly id: Invoice['id'] };

/** No page of another origin hears it. */
export function notifyOpener(message: InvoiceMessage): void {
  const opener = window.opener as Window | null;
  opener?.parent?.postMessage(message, location.origin); // a closed window has no parent
}

/** The same for the page in this window, beside which an invoice is open. */
export const notifyPage = (message: InvoiceMessage) => window.postMessage(message, location.origin);
