import type { Routes } from '../../call.ts';

/** The company's contracts with what they have used in a month. */
export const monthContracts: Routes = {};
