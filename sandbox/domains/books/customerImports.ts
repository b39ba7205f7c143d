import type { Routes } from '../../call.ts';

/** What QuickBooks has of customers, invoices and payments, and how it comes here. */
export const customerImports: Routes = {};
