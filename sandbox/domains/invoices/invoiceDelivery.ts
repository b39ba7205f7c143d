import type { Routes } from '../../call.ts';

/** Sends invoices to clients and to the books. */
export const invoiceDelivery: Routes = {};
