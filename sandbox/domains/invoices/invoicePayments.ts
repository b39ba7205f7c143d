import type { Routes } from '../../call.ts';

/** Money that invoices received. */
export const invoicePayments: Routes = {};
