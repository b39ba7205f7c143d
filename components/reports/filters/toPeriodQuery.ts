import type { TimerFilter } from '#core/services/timerLists.ts';
import type { ReportPeriod } from './reportPeriods.ts';

/** The days that the server is asked for. One that is used though none is set comes as an empty text. */
export function toPeriodQuery(period: ReportPeriod): TimerFilter {
  return {
    ...(period.useStartDate ? { start: period.startDate } : { use_start_date: false }),
    ...(period.useEndDate ? { end: period.endDate } : { use_end_date: false }),
    ...(period.anytime && { anytime: true }),
  };
}
