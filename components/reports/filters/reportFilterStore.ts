import { readDay, readInstant } from '#core/lib/time.ts';
import { replaceQuery } from '#core/navigation/replaceQuery.ts';
import type { ReportFilters } from './reportFilters.ts';

/** The reports whose filters are kept in the tab and in the page's address. */
export type ReportPage = 'invoiceable' | 'timer-review' | 'payable' | 'daily-report';

/** The keys of the address, with how each is read. */
const READERS = {
  client: readList,
  project: readList,
  user: readList,
  start: String,
  end: String,
  anytime: readFlag,
  not_client: readFlag,
  not_project: readFlag,
  not_user: readFlag,
  show_invoiced: readFlag,
  show_reviewed: readFlag,
  show_paid: readFlag,
  use_start_date: readFlag,
  use_end_date: readFlag,
};

type AddressKey = keyof typeof READERS;

/** A report's filters as its address holds them; days as "YYYY-MM-DD". */
export type ReportAddress = { readonly [Key in AddressKey]?: ReturnType<(typeof READERS)[Key]> };

const KEYS = Object.keys(READERS) as AddressKey[];

function readList(text: string): readonly string[] {
  return text.split(',').filter(Boolean);
}

function readFlag(text: string): boolean {
  return text === '1' || text === 'true';
}

/** None when the address says nothing of a report's filters. */
export function readReportFiltersFromUrl(): ReportAddress | undefined {
  const query = new URLSearchParams(location.search);
  const present = KEYS.filter((key) => query.has(key));
  if (present.length === 0) return undefined;
  return Object.fromEntries(present.map((key) => [key, READERS[key](query.get(key)!)]));
}

/** Puts these filters in the place of those in the address. */
export function writeReportFiltersToUrl(filters: ReportAddress): void {
  replaceQuery((query) => {
    for (const key of KEYS) query.delete(key); // first, so that the same filters always make the same address
    for (const key of KEYS) {
      const value = filters[key] ?? '';
      const text = String(typeof value === 'boolean' ? Number(value) : value); // a list is joined by ","
      if (text) query.set(key, text);
    }
  });
}

/** What the address says of a panel's filters: only what is set. */
export function reportFiltersToQuery(filters: Partial<ReportFilters> & { readonly showPaid?: boolean }): ReportAddress {
  const { selectedClients = [], selectedProjects = [], selectedUsers = [], startDate, endDate } = filters;
  const { useStartDate = true, useEndDate = true } = filters;
  return {
    ...(selectedClients.length > 0 && { client: selectedClients }),
    ...(selectedProjects.length > 0 && { project: selectedProjects }),
    ...(selectedUsers.length > 0 && { user: selectedUsers }),
    ...(useStartDate ? startDate && { start: startDate } : { use_start_date: false }),
    ...(useEndDate ? endDate && { end: endDate } : { use_end_date: false }),
    ...(filters.anytime && { anytime: true }),
    ...(filters.notClient && { not_client: true }),
    ...(filters.notProject && { not_project: true }),
    ...(filters.notUser && { not_user: true }),
    ...(filters.showInvoiced && { show_invoiced: true }),
    ...(filters.showReviewed && { show_reviewed: true }),
    ...(filters.showPaid && { show_paid: true }),
  };
}

const storageKey = (page: ReportPage) => `report_filters_${page}`;

/** Keeps a panel's filters for as long as the tab is open, a period only where somebody chose it: "today" ends tonight. */
export function saveReportFilters(page: ReportPage, filters: object): void {
  try {
    sessionStorage.setItem(storageKey(page), JSON.stringify(filters, withChosenPeriod));
  } catch {
    // Without storage the page begins afresh next time.
  }
}

const OF_PERIOD = ['startDate', 'endDate', 'useStartDate', 'useEndDate', 'anytime'];

/** Some pages keep several sets of filters, each with a period of its own. */
function withChosenPeriod(_key: string, value: unknown): unknown {
  if (typeof value !== 'object' || value === null || !('isPeriodChosen' in value)) return value;
  const { isPeriodChosen, ...filters } = value;
  return isPeriodChosen
    ? filters
    : Object.fromEntries(Object.entries(filters).filter(([name]) => !OF_PERIOD.includes(name)));
}

/** What `saveReportFilters` kept; none when there is nothing to be read. */
export function loadReportFilters<Saved extends object = ReportFilters>(page: ReportPage): Partial<Saved> | undefined {
  try {
    const saved: unknown = JSON.parse(sessionStorage.getItem(storageKey(page)) ?? 'null', (key, value) =>
      key === 'startDate' || key === 'endDate' ? readSavedDay(value) : value,
    );
    return typeof saved === 'object' && saved !== null ? saved : undefined;
  } catch {
    return undefined;
  }
}

/** A day is saved as it is written, or as the instant at which it began on the person's clock. */
function readSavedDay(saved: unknown): string | undefined {
  const text = String(saved);
  return text && (text.includes('T') ? readInstant(text) : readDay(text))?.format('YYYY-MM-DD');
}

/** The clients and projects that a report starts with. */
export function getInitialClientProjectFilters(page: ReportPage) {
  const address = readReportFiltersFromUrl();
  const { selectedClients, selectedProjects } = address
    ? { selectedClients: address.client, selectedProjects: address.project }
    : (loadReportFilters(page) ?? {});
  return { clients: selectedClients ?? [], projects: selectedProjects ?? [] };
}
