import type { Routes } from './call.ts';

/** Every request that the server answers, by domain. */
export const routes: Routes = {};
