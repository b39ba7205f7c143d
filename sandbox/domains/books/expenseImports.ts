import type { Routes } from '../../call.ts';

/** What QuickBooks has of expenses, and how it comes here. */
export const expenseImports: Routes = {};
