/*
 * Sorts a report's projects under the clients they can be picked for, in two passes over `clients`
 * that fill one map. The first gives each chosen client its own projects, even when it has none.
 * The second adds clients billed to a chosen one, but only with projects to offer. A client that
 * meets both keeps its place from the first pass and takes the name and projects of the second.
 */
import type { Client, ClientStatus } from '#core/records/client.ts';
import type { Project } from '#core/records/project.ts';
import { ALL } from './choices.ts';
import type { ReportFilters } from './reportFilters.ts';

type GroupedClient = Pick<Client, 'id' | 'name' | 'color' | 'status' | 'billable_client_id' | 'parent_client_id'>;

export interface ReportProjectGroup<Listed> {
  readonly client_name: string;
  readonly client_color: string | null;
  readonly projects: readonly Listed[];
}

/**
 * The projects to choose from, by client id: those of the chosen clients, then those of clients whose invoices they
 * pay.
 */
export function groupReportProjects<Listed extends Pick<Project, 'client_id' | 'status'>>(
  filters: Pick<ReportFilters, 'selectedClients' | 'isActiveClient' | 'isActiveProject'>,
  clients: readonly GroupedClient[],
  projects: readonly Listed[],
): ReadonlyMap<Client['id'], ReportProjectGroup<Listed>> {
  const { selectedClients, isActiveClient, isActiveProject } = filters;
  const isAll = selectedClients.includes(ALL);
  const isOffered = (status: ClientStatus, ...active: ClientStatus[]) => !isActiveClient || active.includes(status);
  const offered = projects.filter(({ status }) => !isActiveProject || status === 'open');

  const chosen = clients.filter(
    ({ id, status }) => (isAll || selectedClients.includes(id)) && isOffered(status, 'active'),
  );
  const groups = new Map<Client['id'], ReportProjectGroup<Listed>>();
  for (const { id, name, color } of chosen) {
    const own = offered.filter(({ client_id }) => client_id === id);
    groups.set(id, { client_name: name, client_color: color, projects: own });
  }

  for (const { id, name, color, status, billable_client_id: payerId, parent_client_id: parentId } of clients) {
    // With `ALL` a payer counts even when `clients` lacks it; the label then ends in "Unknown".
    const isBilledToChosen = payerId && (isAll || chosen.some((client) => client.id === payerId));
    if (!isBilledToChosen || !isOffered(status, 'active', 'new')) continue;
    // A client 5 with parent 3 is offered the projects of both 5 and 3. Without the check of
    // `parentId`, a null parent would match a project whose `client_id` is null.
    const theirs = offered.filter(({ client_id }) => client_id === id || (parentId && client_id === parentId));
    if (theirs.length === 0) continue;
    const payer = clients.find((client) => client.id === payerId)?.name ?? 'Unknown';
    groups.set(id, { client_name: `${name} → ${payer}`, client_color: color, projects: theirs });
  }
  return groups;
}
