/*
 * Adds up the seconds tracked on one project, in total and for the current and the previous
 * calendar month. The timers are narrowed to the project once, then to the billable ones, and one
 * helper sums either list with or without a month.
 */
import type { Routes } from '../../call.ts';
import { dayIn } from '../../zones.ts';
import { companyToday } from '../contracts/contracts.ts';
import { moneyZone } from '../money/moneyPeriod.ts';
import { findProject } from '../projects/projects.ts';
import type { TimerRow } from './timerRecords.ts';

/** How much work went into a project, in seconds. */
export const trackedTime: Routes = {
  'GET projects/<id>/tracked_time': {
    for: 'staff',
    answer(call) {
      const { id } = findProject(call.path.id, call);
      const zone = moneyZone(call);
      const thisMonth = companyToday(call).slice(0, 7);
      const [year, month] = thisMonth.split('-').map(Number) as [number, number];
      // Date.UTC counts months from 0, so the previous month has index month - 2. In January that
      // is -1, which rolls back a year: 2026-01 gives 2025-12.
      const lastMonth = new Date(Date.UTC(year, month - 2, 1)).toISOString().slice(0, 7);
      const timers = call.records.timers.filter((row) => row.project_id === id);
      const billable = timers.filter((row) => row.is_billable);
      // Without a month every row counts. With one, the row's day in the money zone must begin
      // with it, as 2026-03-14 does with 2026-03; no rows give 0.
      const sum = (rows: readonly TimerRow[], within?: string) =>
        rows
          .filter((row) => !within || dayIn(zone, row.report_at).startsWith(within))
          .reduce((total, { duration }) => total + duration, 0);
      return {
        total_tracked_time: sum(timers),
        total_billable: sum(billable),
        this_month_billable_time: sum(billable, thisMonth),
        last_month_tracked_time: sum(timers, lastMonth),
        last_month_billable_time: sum(billable, lastMonth),
      };
    },
  },
};
