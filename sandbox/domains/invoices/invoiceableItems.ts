import type { Routes } from '../../call.ts';

/** What is billed and is no tracked time. */
export const invoiceableItems: Routes = {};
