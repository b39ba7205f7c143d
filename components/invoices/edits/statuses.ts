import { capitalize } from '#core/lib/names.ts';
import { INVOICE_STATUSES } from '#core/lib/payments.ts';
import type { InvoiceStatus } from '#core/records/invoice.ts';

interface StatusLook {
  readonly label: string;
  /** Of its badge. */
  readonly look: string;
}

/** As people read them. */
export const STATUSES: Readonly<Record<InvoiceStatus, StatusLook>> = {
  open: { label: INVOICE_STATUSES.open, look: 'badge-danger' },
  sent: { label: INVOICE_STATUSES.sent, look: 'badge-warning' },
  paid: { label: INVOICE_STATUSES.paid, look: 'badge-success' },
  voided: { label: INVOICE_STATUSES.voided, look: 'badge-info' },
};

/** The same for one that the server may know and this client doesn't. */
export const statusLook = (status: string): StatusLook =>
  (STATUSES as Partial<Record<string, StatusLook>>)[status] ?? { label: capitalize(status), look: '' };
