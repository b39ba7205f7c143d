/*
 * Walks timers, invoices, contracts and messages and keeps the latest instant per client, looking
 * up projects and tasks for rows that don't lead to a client directly. Instants are compared as
 * strings, so they must share a format in which text order is time order.
 */
import type { Client } from '#core/records/client.ts';
import { serverTime } from '../../clock.ts';
import { remember } from '../../remember.ts';

/** The instant at which each client last had tracked time, a message, an invoice or a contract. */
export const lastActivity = remember((records): ReadonlyMap<Client['id'], string> => {
  const last = new Map<Client['id'], string>();
  const note = (client: Client['id'] | null | undefined, instant: string) => {
    if (client && instant > (last.get(client) ?? '')) last.set(client, instant);
  };
  const projects = new Map(records.projects.map((row) => [row.id, row.client_id]));
  const tasks = new Map(records.tasks.map((row) => [row.id, row.project_id && projects.get(row.project_id)]));
  for (const row of records.timers) note(projects.get(row.project_id ?? '') ?? row.client_id, row.report_at);
  for (const row of records.invoices) note(row.client_id, row.created_at);
  // Here the client on the row goes before that of the project; for timers it is the other way
  // round.
  for (const row of records.contracts) note(row.client_id ?? projects.get(row.project_id ?? ''), row.created_at);
  for (const { chat_type, chat_id, timestamp } of records.messages) {
    const client = chat_type === 'task' ? tasks.get(chat_id) : chat_type === 'project' ? projects.get(chat_id) : null;
    if (client) note(client, serverTime(new Date(timestamp)));
  }
  return last;
});
