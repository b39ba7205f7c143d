import type { Routes } from '../../call.ts';

/** Payments to workers and their transactions. */
export const workerPayments: Routes = {};
