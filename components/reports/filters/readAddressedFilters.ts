/*
 * Turns the page's address into a full set of filters. Filters that the address leaves out are
 * cleared, not taken from `defaults`, except for the days. What the address has no key for, such
 * as `isActiveClient`, comes from `defaults`.
 */
import { readDay } from '#core/lib/time.ts';
import { readReportFiltersFromUrl } from './reportFilterStore.ts';
import type { ReportPeriod } from './reportPeriods.ts';

/** `defaults` with what the page's address says in their place; none when it says nothing. */
export function readAddressedFilters<Filters extends Pick<ReportPeriod, 'startDate' | 'endDate'>>(
  defaults: Filters,
): Filters | undefined {
  const address = readReportFiltersFromUrl();
  if (!address) return undefined;
  // A day that is missing or unreadable falls back too: "end=soon" gives the default end.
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
  // Names that `defaults` lacks are dropped, so `showPaid` reaches only a panel that has it.
  return { ...defaults, ...Object.fromEntries(Object.entries(told).filter(([name]) => name in defaults)) };
}
