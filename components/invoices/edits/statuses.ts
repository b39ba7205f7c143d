import { INVOICE_STATUSES } from '#core/lib/payments.ts';
import type { InvoiceStatus } from '#core/records/invoice.ts';

/** As people read them, with the look of their badges. */
export const STATUSES: Readonly<Record<InvoiceStatus, { readonly label: string; readonly look: string }>> = {
  open: { label: INVOICE_STATUSES.open, look: 'badge-danger' },
  sent: { label: INVOICE_STATUSES.sent, look: 'badge-warning' },
  paid: { label: INVOICE_STATUSES.paid, look: 'badge-success' },
  voided: { label: INVOICE_STATUSES.voided, look: 'badge-info' },
};
