import type { Routes } from '../../call.ts';

/** Takes in time that was tracked elsewhere. */
export const importTimers: Routes = {};
