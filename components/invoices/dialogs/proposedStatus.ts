import type { InvoiceStatus } from '#core/records/invoice.ts';

/** What a payment makes of an invoice of which it leaves so many dollars: what is still owed has to stay in sight. */
export function proposedStatus(status: InvoiceStatus, rest: number): InvoiceStatus {
  if (status === 'voided') return status;
  if (rest <= 0) return 'paid';
  return status === 'paid' ? 'sent' : status;
}
