import type { Routes } from '../../call.ts';

/** What clients are billed of expenses, and how one is split. */
export const expenseBilling: Routes = {};
