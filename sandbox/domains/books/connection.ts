import type { Routes } from '../../call.ts';

/** The company's connection to QuickBooks, and its accounts there. */
export const booksConnection: Routes = {};
