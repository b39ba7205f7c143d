import type { Routes } from '../../call.ts';

/** The list of all invoices. */
export const invoiceList: Routes = {};
