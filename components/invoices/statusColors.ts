import type { InvoiceStatus } from '#core/records/invoice.ts';

/** Of an invoice's bar and card. Words say the same in the inks of the theme. */
export const STATUS_COLORS: Readonly<Record<InvoiceStatus, string>> = {
  open: '#f1416c',
  sent: '#ffc700',
  paid: '#50cd89',
  voided: '#7239ea',
};
