import type { Invoice, InvoiceNumber } from '#core/records/invoice.ts';
import type { EditableInvoice, OpenInvoice } from '../document/invoiceContext.ts';

/** The documents as they stand, by the row id: what was begun in one may end when it was closed and opened again. */
export const openInvoices = new Map<Invoice['id'], OpenInvoice>();

export const latestOf = <Begun extends EditableInvoice>(invoice: Begun): Begun | OpenInvoice =>
  openInvoices.get(invoice.content.invoice.id) ?? invoice;

/** Those that show a change: the one that it was begun in, if any, and the one that was opened since. */
export function documentsOf<Begun extends EditableInvoice = OpenInvoice>(
  id: Invoice['id'],
  begun: Begun | undefined,
): readonly (Begun | OpenInvoice)[] {
  const open = openInvoices.get(id);
  return [begun, open?.change === begun?.change ? undefined : open].filter((document) => document !== undefined);
}

const listeners = new Set<() => void>();

/** Calls back when an invoice was changed by what a closed page has left, or a closed dialog. Returns the end of it. */
export function onSavedOutside(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** For what was saved outside of the document. */
export function reloadOpen(number: InvoiceNumber): void {
  for (const listener of listeners) listener();
  for (const open of openInvoices.values()) if (open.content.invoice.invoice_id === number) void open.reload();
}
