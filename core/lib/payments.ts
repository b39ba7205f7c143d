import type { InvoiceStatus, PaymentMethod } from '../records/invoice.ts';
import type { TimesheetPayment } from '../records/timesheetPayment.ts';

/** Each entry maps a stored value to its label. */
export const PAYMENT_METHODS: readonly Readonly<Partial<Record<PaymentMethod, string>>>[] = [
  { check: 'Check' },
  { ach: 'ACH' },
  { zelle: 'Zelle' },
  { venmo: 'Venmo' },
  { paypal: 'Paypal' },
  { usdc: 'USDC' },
  { upwork: 'Upwork' },
  { wise: 'Wise' },
  { other: 'Other' },
];

/** Of a worker's payment. */
export const PAYMENT_STATUSES = {
  PAID: 'Paid',
  UNPAID: 'UnPaid',
} as const satisfies Record<TimesheetPayment['status'], string>;

export const INVOICE_STATUSES = {
  open: 'Open',
  sent: 'Sent',
  paid: 'Paid',
  voided: 'Voided',
} as const satisfies Record<InvoiceStatus, string>;

/** In the order in which an invoice takes them. */
export const ALL_INVOICE_STATUSES = Object.keys(INVOICE_STATUSES) as readonly InvoiceStatus[];
