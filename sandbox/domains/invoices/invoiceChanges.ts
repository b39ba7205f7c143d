import type { Routes } from '../../call.ts';

/** What owners change of an invoice: its lines, its status, its dates and its total. */
export const invoiceChanges: Routes = {};
