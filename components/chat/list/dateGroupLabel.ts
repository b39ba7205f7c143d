import { type Dayjs, now, readInstant } from '#core/lib/time.ts';

/** Where the groups begin, the newest first. */
export type GroupStarts = readonly (readonly [start: number, label: string | undefined])[];

/** Make them once for a whole list. Weeks begin on Monday. */
export function groupStarts(today: Dayjs = now()): GroupStarts {
  const day = today.startOf('day');
  const week = day.subtract((day.day() + 6) % 7, 'day');
  const month = day.startOf('month');
  return [
    [day.valueOf(), undefined],
    [day.subtract(1, 'day').valueOf(), 'Yesterday'],
    [week.valueOf(), 'This Week'],
    [week.subtract(7, 'day').valueOf(), 'Last Week'],
    [month.valueOf(), 'This Month'],
    [month.subtract(1, 'month').valueOf(), 'Last Month'],
  ];
}

/** The group of a moment, in milliseconds since 1970; none for today's, and for a missing one. */
export function dateGroupLabel(moment: number | undefined, starts: GroupStarts = groupStarts()): string | undefined {
  if (moment === undefined) return undefined;
  const group = starts.find(([start]) => moment >= start);
  return group ? group[1] : readInstant(new Date(moment).toISOString())?.format('MMMM YYYY');
}
