import { now, type Dayjs } from '#core/lib/time.ts';

/** Which days a report covers. */
export interface ReportPeriod {
  /** Calendar days as "YYYY-MM-DD", in no zone; empty for none. */
  readonly startDate: string;
  readonly endDate: string;
  /** Off: open at that end. */
  readonly useStartDate: boolean;
  readonly useEndDate: boolean;
  /** No limits at all. */
  readonly anytime: boolean;
  /** False for what a report begins with by itself, also where the address names those days. */
  readonly isPeriodChosen?: boolean;
}

/** The fields of a change that says which days are wanted from now on. */
export const choosesPeriod = (changes: Partial<ReportPeriod>): boolean =>
  'startDate' in changes || 'endDate' in changes;

export const ANYTIME: ReportPeriod = {
  startDate: '',
  endDate: '',
  useStartDate: false,
  useEndDate: false,
  anytime: true,
};

/** This month, or one before it; or that of another day. */
export function monthPeriod(monthsBack = 0, day = now()): ReportPeriod {
  const month = day.subtract(monthsBack, 'month');
  return period(month.startOf('month'), month.endOf('month'));
}

/** Today, or a day before it. */
export function dayPeriod(daysBack = 0): ReportPeriod {
  const day = now().subtract(daysBack, 'day');
  return period(day, day);
}

function period(start: Dayjs, end: Dayjs): ReportPeriod {
  return {
    startDate: start.format('YYYY-MM-DD'),
    endDate: end.format('YYYY-MM-DD'),
    useStartDate: true,
    useEndDate: true,
    anytime: false,
  };
}
