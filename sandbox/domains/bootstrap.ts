/*
 * Answers one request with the results of several other routes, so that the client can begin after
 * a single round trip. It calls their answer functions directly with its own call and keys each
 * result by block name.
 */
import type { Route, Routes } from '../call.ts';
import { changelog } from './changelog.ts';
import { clients } from './clients.ts';
import { companies } from './companies.ts';
import { members } from './members.ts';
import { statuses } from './statuses.ts';

/** The requests with which the client begins, by the name of their block. */
const BLOCKS: Readonly<Record<string, Route>> = {
  clients: clients['GET load-clients']!,
  users: members['GET load-users']!,
  status_list: statuses['GET status-list']!,
  changelog: changelog['GET changelog']!,
  company_settings: companies['GET company-settings']!,
};

export const bootstrap: Routes = {
  'GET bootstrap': {
    for: 'signed-in',
    async answer(call) {
      // The blocks all start before any is awaited; if one fails, the whole answer fails.
      const blocks = Object.entries(BLOCKS).map(async ([name, route]) => [name, await route.answer(call)] as const);
      return Object.fromEntries(await Promise.all(blocks));
    },
  },
};
