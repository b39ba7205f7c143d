import type { TimeFilters } from '#components/reports/filters/reportFilters.ts';
import type { ReportPage } from '#components/reports/filters/reportFilterStore.ts';
import { dayPeriod } from '#components/reports/filters/reportPeriods.ts';
import { restoreFilters } from '#components/reports/filters/restoreFilters.ts';
import { toPeriodQuery } from '#components/reports/filters/toPeriodQuery.ts';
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
