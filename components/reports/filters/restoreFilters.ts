import { readDay } from '#core/lib/time.ts';
import type { TimeFilters } from './reportFilters.ts';
import { loadReportFilters, readReportFiltersFromUrl, type ReportPage } from './reportFilterStore.ts';

/** What a panel starts with: the address alone when it says anything, else what the tab has kept, else `defaults`. */
export function restoreFilters<Filters extends TimeFilters>(page: ReportPage, defaults: Filters): Filters {
  const address = readReportFiltersFromUrl();
  if (!address) return { ...defaults, ...loadReportFilters<Filters>(page) };
  const told = {
    selectedClients: address.client ?? [],
    selectedProjects: address.project ?? [],
    selectedUsers: address.user ?? [],
    startDate: readDay(address.start)?.format('YYYY-MM-DD') ?? defaults.startDate,
    endDate: readDay(address.end)?.format('YYYY-MM-DD') ?? defaults.endDate,
    useStartDate: address.use_start_date ?? true,
    useEndDate: address.use_end_date ?? true,
    anytime: address.anytime ?? false,
    notClient: address.not_client ?? false,
    notProject: address.not_project ?? false,
    notUser: address.not_user ?? false,
    showInvoiced: address.show_invoiced ?? false,
    showReviewed: address.show_reviewed ?? false,
    showPaid: address.show_paid ?? false,
  };
  return { ...defaults, ...Object.fromEntries(Object.entries(told).filter(([name]) => name in defaults)) };
}
