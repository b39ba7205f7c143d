import { ALL } from '#components/reports/choices.ts';
import type { ReportProjectGroup } from '#components/reports/groupReportProjects.ts';
import type { Client } from '#core/records/client.ts';
import type { Project } from '#core/records/project.ts';
import type { DailyFilters } from './dailyFilters.ts';

/** The projects to choose from, by client id: those of each chosen client and of nobody else. */
export function groupChosenProjects<Listed extends Pick<Project, 'client_id' | 'status'>>(
  {
    selectedClients,
    isActiveClient,
    isActiveProject,
  }: Pick<DailyFilters, 'selectedClients' | 'isActiveClient' | 'isActiveProject'>,
  clients: readonly Pick<Client, 'id' | 'name' | 'color' | 'status'>[],
  projects: readonly Listed[],
): ReadonlyMap<Client['id'], ReportProjectGroup<Listed>> {
  const isAll = selectedClients.includes(ALL);
  const chosen = clients.filter(
    ({ id, status }) =>
      (isAll || selectedClients.includes(id)) && (!isActiveClient || status === 'active' || status === 'new'),
  );
  const offered = projects.filter(({ status }) => !isActiveProject || status === 'open');
  return new Map(
    chosen.map(({ id, name, color }) => [
      id,
      { client_name: name, client_color: color, projects: offered.filter(({ client_id }) => client_id === id) },
    ]),
  );
}
