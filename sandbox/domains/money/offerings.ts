import type { Routes } from '../../call.ts';

/** The company's catalogue. */
export const offerings: Routes = {};
