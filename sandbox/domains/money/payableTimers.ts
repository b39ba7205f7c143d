import type { Routes } from '../../call.ts';

/** Time that workers are paid for. */
export const payableTimers: Routes = {};
