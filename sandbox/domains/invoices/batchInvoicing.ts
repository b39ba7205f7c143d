import type { Routes } from '../../call.ts';

/** Bills a whole period at once, one invoice for each client. */
export const batchInvoicing: Routes = {};
