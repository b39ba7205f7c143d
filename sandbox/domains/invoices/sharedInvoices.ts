import type { Routes } from '../../call.ts';

/** Invoices for whoever has their link. */
export const sharedInvoices: Routes = {};
