import type { Routes } from '../../call.ts';

/** What clients were billed and have paid, by year and month. */
export const invoiceFigures: Routes = {};
