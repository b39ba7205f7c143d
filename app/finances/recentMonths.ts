import { now, readDay } from '#core/lib/time.ts';

interface RecentMonth {
  /** "YYYY-MM" */
  readonly value: string;
  /** "Last month (Nov 2026)" */
  readonly label: string;
}

/** The present month and the three before it, then `chosen` if it is none of them: a page may stay open over months. */
export function recentMonths(chosen = ''): readonly RecentMonth[] {
  const months = ['This month', 'Last month', '2 months ago', '3 months ago'].map((name, back) => {
    const month = now().startOf('month').subtract(back, 'month');
    return { value: month.format('YYYY-MM'), label: `${name} (${month.format('MMM YYYY')})` };
  });
  const older = months.some(({ value }) => value === chosen) ? undefined : readDay(`${chosen}-01`);
  return older ? [...months, { value: chosen, label: older.format('MMM YYYY') }] : months;
}
