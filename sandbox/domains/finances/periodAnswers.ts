import type { Routes } from '../../call.ts';

/** What the company's money did in a month. */
export const periodAnswers: Routes = {};
