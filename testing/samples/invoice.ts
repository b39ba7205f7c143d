import type { InvoiceNumber, InvoiceRowId } from '#core/records/invoice.ts';

export const invoiceRow = (id: number) => id as InvoiceRowId;
export const invoiceNumber = (number: string) => number as InvoiceNumber;
