import { api } from '../api/ApiClient.ts';
import { exactAmounts } from '../lib/exactAmounts.ts';
import type { Changelog } from '../records/changelog.ts';
import { settings } from '../settings.ts';
import type { loadClients } from './clients.ts';
import type { getCompanySettings } from './companies.ts';
import type { loadUsers } from './members.ts';
import type { loadOnlyProjects } from './projects.ts';
import type { getStatusLists } from './statusLists.ts';
import type { getSupportTickets } from './supportTickets.ts';

/** What a service function answers when it succeeds. */
type AnswerOf<Ask extends (...args: never[]) => Promise<{ readonly success: boolean }>> = Omit<
  Extract<Awaited<ReturnType<Ask>>, { readonly success: true }>,
  'success' | 'message'
>;

/** What the client needs at its start; each block is the whole answer of its own request. */
export interface Bootstrap {
  readonly clients: AnswerOf<typeof loadClients>;
  readonly projects: AnswerOf<typeof loadOnlyProjects>;
  readonly users: AnswerOf<typeof loadUsers>;
  readonly status_list: AnswerOf<typeof getStatusLists>;
  readonly support_task: AnswerOf<typeof getSupportTickets>;
  readonly changelog: Changelog;
  readonly company_settings: AnswerOf<typeof getCompanySettings>;
}

/** Whether the client begins with `getBootstrap` instead of a request for each block. */
export function bootstrapEnabled(): boolean {
  return settings.USE_BOOTSTRAP;
}

export function getBootstrap() {
  return api.get<Partial<Bootstrap>>('bootstrap').then(exactAmounts);
}
