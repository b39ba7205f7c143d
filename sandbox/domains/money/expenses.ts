import type { Routes } from '../../call.ts';

/** What the company spends. */
export const expenses: Routes = {};
