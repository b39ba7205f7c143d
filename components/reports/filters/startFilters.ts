import type { ReportFilters } from './reportFilters.ts';
import type { ReportPage } from './reportFilterStore.ts';
import { monthPeriod } from './reportPeriods.ts';
import { restoreFilters } from './restoreFilters.ts';

/** The time of everybody, for every client and project. */
export const OF_ALL = {
  selectedClients: [],
  selectedProjects: [],
  selectedUsers: [],
  notClient: false,
  notProject: false,
  notUser: false,
} satisfies Partial<ReportFilters>;

/** What the panel of a report of everybody's time starts with. */
export function startFilters(page: ReportPage): ReportFilters {
  return restoreFilters(page, {
    ...monthPeriod(),
    ...OF_ALL,
    isActiveClient: true,
    isActiveProject: true,
    isActiveUser: true,
    showInvoiced: false,
    showReviewed: false,
  });
}
