import type { Invoice } from '#core/records/invoice.ts';
import type { OpenInvoice } from '../document/invoiceContext.ts';

/** The documents as they stand, by the row id: what was begun in one may end when it was closed and opened again. */
export const openInvoices = new Map<Invoice['id'], OpenInvoice>();

export const latestOf = (invoice: OpenInvoice): OpenInvoice => openInvoices.get(invoice.content.invoice.id) ?? invoice;
