import type { Routes } from '../../call.ts';

/** Moves time since a changed rate to it. */
export const newRates: Routes = {};
