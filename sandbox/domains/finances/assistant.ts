import type { Routes } from '../../call.ts';

/** Questions in plain words, answered from the same sums. */
export const financeAssistant: Routes = {};
