import type { Invoice } from '#core/records/invoice.ts';

/** What has changed of an invoice. */
export type ChangedInvoice = Partial<Invoice> & Pick<Invoice, 'id'>;
