import type { Routes } from '../../call.ts';

/** Several contracts made at once. */
export const milestones: Routes = {};
