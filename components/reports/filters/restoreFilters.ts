import { isKeptPeriod } from './isKeptPeriod.ts';
import { readAddressedFilters } from './readAddressedFilters.ts';
import type { TimeFilters } from './reportFilters.ts';
import { loadReportFilters, type ReportPage } from './reportFilterStore.ts';

/** What a panel starts with: the address alone when it says anything, else what the tab has kept, else `defaults`. */
export function restoreFilters<Filters extends TimeFilters>(page: ReportPage, defaults: Filters): Filters {
  const kept = loadReportFilters<Filters>(page);
  const filters = readAddressedFilters(defaults) ?? { ...defaults, ...kept };
  return { ...filters, isPeriodChosen: isKeptPeriod(filters, kept) };
}
