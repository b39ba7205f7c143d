import type { Routes } from '../../call.ts';

/** How owners sort expenses: one by one, several at once, and by rules. */
export const expenseChanges: Routes = {};
