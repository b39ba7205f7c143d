import type { Routes } from '../../call.ts';

/** Payouts from a Coinbase account, which is played here. */
export const coinbase: Routes = {};
