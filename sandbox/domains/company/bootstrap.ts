import type { Routes } from '../../call.ts';

/** The requests with which a page begins, by the name of their block. */
const BLOCKS = {
  clients: 'GET load-clients',
  projects: 'GET load-only-projects',
  users: 'GET load-users',
  status_list: 'GET status-list',
  support_task: 'GET support_task',
  changelog: 'GET changelog',
  company_settings: 'GET company-settings',
};

/** Answers several of the given requests as one. All of them are for whoever is signed in. */
export const bootstrap = (routes: Routes): Routes => ({
  'GET bootstrap': {
    for: 'signed-in',
    async answer(call) {
      const blocks = Object.entries(BLOCKS).map(
        async ([name, request]) => [name, await routes[request]!.answer(call)] as const,
      );
      return Object.fromEntries(await Promise.all(blocks));
    },
  },
});
