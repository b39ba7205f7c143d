import type { Invoice } from '#core/records/invoice.ts';
import { withoutStandIns } from '#core/records/record.ts';

/** A change of an invoice, for lists that may show it. */
export type InvoiceMessage =
  | { readonly type: 'invoice-updated'; readonly invoice: Invoice }
  | { readonly type: 'invoice-deleted'; readonly id: Invoice['id'] };

/** Notifies the page that an invoice's window was opened from. */
export function notifyOpener(message: InvoiceMessage): void {
  const opener = window.opener as Window | null;
  if (opener?.parent) send(opener.parent, message); // a closed window has no parent
}

/** Notifies the page in this window, beside which an invoice is open. */
export const notifyPage = (message: InvoiceMessage) => send(window, message);

/** No page of another origin gets it. */
function send(page: Window, message: InvoiceMessage): void {
  const sent = 'invoice' in message ? { ...message, invoice: withoutStandIns(message.invoice) } : message;
  page.postMessage(sent, location.origin);
}
