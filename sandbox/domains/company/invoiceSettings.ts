import type { Routes } from '../../call.ts';

/** What every invoice of a company says of the company itself. */
export const invoiceSettings: Routes = {};
