import type { AnswerOf } from '../api/answerOf.ts';
import { api } from '../api/ApiClient.ts';
import { changelog } from '../records/changelog.ts';
import { maybe } from '../records/record.ts';
import { settings } from '../settings.ts';
import { clientList } from './clients.ts';
import { featureSettings } from './companies.ts';
import { memberList } from './members.ts';
import { projectList } from './projects.ts';
import { statusLists } from './statusLists.ts';
import { ticketList } from './supportTickets.ts';

/** What the client needs at its start; each block is the whole answer of its own request. */
const blocks = {
  clients: maybe(clientList),
  projects: maybe(projectList),
  users: maybe(memberList),
  status_list: maybe(statusLists),
  support_task: maybe(ticketList),
  changelog: maybe(changelog),
  company_settings: maybe(featureSettings),
};
export type Bootstrap = AnswerOf<typeof blocks>;

/** Whether the client begins with `getBootstrap` instead of a request for each block. */
export function bootstrapEnabled(): boolean {
  return settings.USE_BOOTSTRAP;
}

export function getBootstrap() {
  return api.expecting(blocks).get('bootstrap');
}
