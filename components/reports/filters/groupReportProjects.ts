/*
 * Starts from the groups of the chosen clients and adds, or replaces, those of clients billed to
 * one of them. A billed client is offered its own projects and its parent's, under a name that
 * shows who pays. The status switches hold for the added clients and projects as well.
 */
import { ACTIVE_CLIENT_STATUSES } from '#core/lib/clientStatuses.ts';
import type { Client } from '#core/records/client.ts';
import type { Project } from '#core/records/project.ts';
import { ALL } from './choices.ts';
import { type ChosenClients, groupChosenProjects, type ReportProjectGroup } from './groupChosenProjects.ts';

type GroupedClient = Pick<Client, 'id' | 'name' | 'color' | 'status' | 'billable_client_id' | 'parent_client_id'>;

/** The projects to choose from, by client id: those of the chosen clients, and of clients whose invoices they pay. */
export function groupReportProjects<Listed extends Pick<Project, 'client_id' | 'status'>>(
  filters: ChosenClients,
  clients: readonly GroupedClient[],
  projects: readonly Listed[],
): ReadonlyMap<Client['id'], ReportProjectGroup<Listed>> {
  const { selectedClients, isActiveClient, isActiveProject } = filters;
  const isAll = selectedClients.includes(ALL);
  const offered = projects.filter(({ status }) => !isActiveProject || status === 'open');
  const chosen = groupChosenProjects(filters, clients, projects);

  // A copy, so that the loop's test of `chosen` never sees added groups: the payer must itself be
  // chosen, and chains of payers are not followed.
  const groups = new Map(chosen);
  for (const { id, name, color, status, billable_client_id: payerId, parent_client_id: parentId } of clients) {
    if (!payerId || !(isAll || chosen.has(payerId))) continue;
    if (isActiveClient && !ACTIVE_CLIENT_STATUSES.has(status)) continue;
    // Without the test of `parentId`, a null parent would match the projects that have no client.
    const theirs = offered.filter(({ client_id }) => client_id === id || (parentId && client_id === parentId));
    // A chosen client without any projects keeps the plain group it already has.
    if (theirs.length === 0) continue;
    const payer = clients.find((client) => client.id === payerId)?.name ?? 'Unknown';
    groups.set(id, { client_name: `${name} → ${payer}`, client_color: color, projects: theirs });
  }
  return groups;
}
