import type { ReportFilters } from './reportFilters.ts';
import type { ReportPage } from './reportFilterStore.ts';
import { monthPeriod } from './reportPeriods.ts';
import { restoreFilters } from './restoreFilters.ts';

/** What the panel of a report of everybody's time starts with. */
export function startFilters(page: ReportPage): ReportFilters {
  return restoreFilters(page, {
    ...monthPeriod(),
    selectedClients: [],
    selectedProjects: [],
    selectedUsers: [],
    notClient: false,
    notProject: false,
    notUser: false,
    isActiveClient: true,
    isActiveProject: true,
    isActiveUser: true,
    showInvoiced: false,
    showReviewed: false,
  });
}
