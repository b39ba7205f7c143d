import type { InvoiceNumber } from '../../records/invoice.ts';
import { percentEncode } from '../percentEncode.ts';

/** Where an invoice has its window. */
export const invoicePath = (number: InvoiceNumber): string => `/invoice/${percentEncode(number)}`;
