import type { TimeFilters } from '#components/reports/reportFilters.ts';
import type { ReportPage } from '#components/reports/reportFilterStore.ts';
import { dayPeriod } from '#components/reports/reportPeriods.ts';
import { restoreFilters } from '#components/reports/restoreFilters.ts';
import { toPeriodQuery } from '#components/reports/toPeriodQuery.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { InvoiceableFilter } from '#core/services/timerLists.ts';

export interface DailyFilters extends TimeFilters {
  readonly showPaid: boolean;
}

export function startDailyFilters(page: ReportPage): DailyFilters {
  return restoreFilters(page, {
    ...dayPeriod(),
    selectedClients: [],
    selectedProjects: [],
    notClient: false,
    notProject: false,
    isActiveClient: true,
    isActiveProject: true,
    showPaid: false,
  });
}

/** What the server is asked for: one person's own time. */
export function toDailyQuery(filters: DailyFilters, person: CompanyUser['id']): InvoiceableFilter {
  const { selectedClients: client, selectedProjects: project } = filters;
  return {
    user: [person],
    ...(filters.notProject && { not_project: true }),
    ...(filters.notClient && { not_client: true }),
    ...(client.length > 0 && { client }),
    ...(project.length > 0 && { project }),
    ...toPeriodQuery(filters),
    ...(filters.showPaid && { show_paid: true }),
  };
}
