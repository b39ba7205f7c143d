import { ALL } from '#components/reports/filters/choices.ts';
import { isKeptPeriod } from '#components/reports/filters/isKeptPeriod.ts';
import { readAddressedFilters } from '#components/reports/filters/readAddressedFilters.ts';
import type { ReportFilters } from '#components/reports/filters/reportFilters.ts';
import { loadReportFilters } from '#components/reports/filters/reportFilterStore.ts';
import { monthPeriod } from '#components/reports/filters/reportPeriods.ts';
import type { PayablePeriod } from '#core/services/timerLists.ts';

type Shared = 'selectedUsers' | 'notUser' | 'isActiveUser' | 'startDate' | 'endDate' | 'anytime' | 'isPeriodChosen';

/** Whose time of which days is listed. Both days are empty for all time. */
export interface PayableFilters extends Pick<ReportFilters, Shared> {
  readonly showPaid: boolean;
}

/** A set for each tab. That of the insight, which shows no filters, is only kept. */
type PayableFilterSets = Readonly<Record<'timers' | 'payments' | 'insight', PayableFilters>>;

/** What the panel starts with: the address for every tab, else what the browser's tab has kept, else this month. */
export function startPayableFilters(): PayableFilterSets {
  const { startDate, endDate } = monthPeriod();
  const month: PayableFilters = {
    selectedUsers: [],
    startDate,
    endDate,
    anytime: false,
    showPaid: false,
    notUser: false,
    isActiveUser: true,
  };
  const addressed = readAddressedFilters(month);
  const kept = loadReportFilters<PayableFilterSets>('payable');
  const start = (own: Partial<PayableFilters> | undefined): PayableFilters => {
    const filters = addressed ?? { ...month, ...own };
    const days = {
      startDate: filters.anytime ? '' : filters.startDate || startDate,
      endDate: filters.anytime ? '' : filters.endDate || endDate,
    };
    return { ...filters, ...days, isPeriodChosen: isKeptPeriod({ ...filters, ...days }, own) };
  };
  return { timers: start(kept?.timers), payments: start(kept?.payments), insight: start(kept?.insight) };
}

/** What the server is asked for. */
export function toPayableQuery(filters: PayableFilters): PayablePeriod {
  const { startDate, endDate, anytime, selectedUsers, notUser, showPaid } = filters;
  return {
    is_invoiced: true,
    ...(anytime ? { anytime } : { start: startDate, end: endDate }),
    ...(notUser && !selectedUsers.includes(ALL) && { not_user: true }), // or nobody would be left
    ...(selectedUsers.length > 0 && { user: selectedUsers }),
    ...(showPaid && { show_paid: true }),
  };
}
