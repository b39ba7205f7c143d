import type { Routes } from '../../call.ts';

/** What projects earned, and what workers are owed for them. */
export const moneyReports: Routes = {};
