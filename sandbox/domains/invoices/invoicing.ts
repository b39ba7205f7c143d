import type { Routes } from '../../call.ts';

/** Puts tracked time and contracts on invoices, each once. */
export const invoicing: Routes = {};
