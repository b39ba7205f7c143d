/*
 * Builds the full set of filters a panel opens with, laying a single source over the defaults. The
 * address and the kept filters are never mixed: once the address yields anything,
 * `loadReportFilters` isn't called.
 */
import { readDay } from '#core/lib/time.ts';
import { loadReportFilters, readReportFiltersFromUrl, type ReportPage } from './reportFilterStore.ts';
import type { ReportFilters } from './reportFilters.ts';
import { monthPeriod } from './reportPeriods.ts';

/** What a panel starts with: the address alone when it says anything, else what the tab has kept. */
export function startFilters(page: ReportPage): ReportFilters {
  const defaults: ReportFilters = {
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
  };
  const address = readReportFiltersFromUrl();
  // The order of the spreads matters: what was kept wins, and a field it lacks keeps its default.
  if (!address) return { ...defaults, ...loadReportFilters(page) };
  // The three `isActive…` switches are not read from the address, so they stay on. A day that
  // can't be read falls back to the default one.
  return {
    ...defaults,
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
  };
}
