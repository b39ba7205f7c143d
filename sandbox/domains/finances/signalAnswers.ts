import type { Routes } from '../../call.ts';

/** What an owner should look at: clients, contracts, projects and messages. */
export const signalAnswers: Routes = {};
