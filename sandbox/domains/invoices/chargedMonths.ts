import type { InvoiceItemRow, InvoiceRecords } from './invoiceRecords.ts';

/** The month that a recurring item's charge is for. Those of older demos know none: it is that of their date. */
export const monthOfCharge = ({ month, date }: Pick<InvoiceItemRow, 'month' | 'date'>) => month ?? date.slice(0, 7);

/** The months of a recurring item that have a charge, on an invoice or waiting for one. */
export function chargedMonths(recurringId: number, { invoiceItems }: Pick<InvoiceRecords, 'invoiceItems'>): string[] {
  const charges = invoiceItems.filter((row) => row.recurring_item_id === recurringId);
  return [...new Set(charges.map(monthOfCharge))].sort();
}
