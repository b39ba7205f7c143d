import type { InvoiceStatus } from '#core/records/invoice.ts';

/** As people read them, with the look of their badges. */
export const STATUSES: Readonly<Record<InvoiceStatus, { readonly label: string; readonly look: string }>> = {
  open: { label: 'Open', look: 'badge-danger' },
  sent: { label: 'Sent', look: 'badge-warning' },
  paid: { label: 'Paid', look: 'badge-success' },
  voided: { label: 'Voided', look: 'badge-info' },
};
