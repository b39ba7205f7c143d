import type { Routes } from '../../call.ts';

/** Money from clients, spread over their invoices. */
export const clientPayments: Routes = {};
