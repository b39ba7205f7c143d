/*
 * Narrows the clients to the chosen ones, narrows the projects by status, then joins the two lists
 * by client id into a map. `groupReportProjects` builds on that map, so both its keys and its
 * order matter.
 */
import { ACTIVE_CLIENT_STATUSES } from '#core/lib/clientStatuses.ts';
import type { Client } from '#core/records/client.ts';
import type { Project } from '#core/records/project.ts';
import { ALL } from './choices.ts';
import type { TimeFilters } from './reportFilters.ts';

export type ChosenClients = Pick<TimeFilters, 'selectedClients' | 'isActiveClient' | 'isActiveProject'>;

/** The projects of a client among those to choose from. */
export interface ReportProjectGroup<Listed> {
  readonly client_name: string;
  readonly client_color: string | null;
  readonly projects: readonly Listed[];
}

/** The projects to choose from, by client id: those of each chosen client and of nobody else. */
export function groupChosenProjects<Listed extends Pick<Project, 'client_id' | 'status'>>(
  { selectedClients, isActiveClient, isActiveProject }: ChosenClients,
  clients: readonly Pick<Client, 'id' | 'name' | 'color' | 'status'>[],
  projects: readonly Listed[],
): ReadonlyMap<Client['id'], ReportProjectGroup<Listed>> {
  const isAll = selectedClients.includes(ALL);
  // The status test applies to named clients too: an archived one that is chosen gets no group
  // while `isActiveClient` is on.
  const chosen = clients.filter(
    ({ id, status }) =>
      (isAll || selectedClients.includes(id)) && (!isActiveClient || ACTIVE_CLIENT_STATUSES.has(status)),
  );
  const offered = projects.filter(({ status }) => !isActiveProject || status === 'open');
  // Groups keep the order of `clients`, and one without projects still gets a group, with an empty
  // list.
  return new Map(
    chosen.map(({ id, name, color }) => [
      id,
      { client_name: name, client_color: color, projects: offered.filter(({ client_id }) => client_id === id) },
    ]),
  );
}
