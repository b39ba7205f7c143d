import type { Routes } from '../../call.ts';

/** What people change of a client. */
export const clientChanges: Routes = {};
