import type { Routes } from '../../call.ts';

/** Amounts that are billed again and again. */
export const recurringItems: Routes = {};
