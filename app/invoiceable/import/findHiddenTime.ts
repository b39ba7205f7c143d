/*
 * Tells how many imported timers the list's filter leaves out, and which filter changes bring them
 * into view. A timer can be hidden by its date, by whose it is, or by both, and each cause adds
 * its own part to `changes`.
 */
import type { ReportFilters } from '#components/reports/filters/reportFilters.ts';
import { OF_ALL } from '#components/reports/filters/startFilters.ts';
import type { InvoiceableFilter } from '#core/services/timerLists.ts';
import type { ImportedTimer } from '#core/services/timers.ts';
import { type ClientOf, isOfOthers, isOutside } from '../hiddenEntries.ts';

interface HiddenTime {
  readonly count: number;
  /** What shows it. */
  readonly changes: Partial<ReportFilters>;
}

/** How much of what was imported the list lacks, and what in its filters hides it. */
export function findHiddenTime(
  imported: readonly ImportedTimer[],
  filter: InvoiceableFilter,
  projects: readonly ClientOf[],
): HiddenTime {
  // Both filters below pick from these same objects, so the set counts an entry hidden for both
  // reasons once.
  const entries = imported.map((timer) => ({ ...timer, date: timer.report_at.slice(0, 10) }));
  const outside = entries.filter((entry) => isOutside(entry, filter));
  const ofOthers = entries.filter((entry) => isOfOthers(entry, filter, projects));
  const days = entries.map(({ date }) => date).toSorted();
  // Days as "YYYY-MM-DD" sort as text in order of time. With nothing imported both ends are
  // undefined, but then `outside` is empty too and the period isn't used.
  const period = { startDate: days[0]!, endDate: days.at(-1)!, useStartDate: true, useEndDate: true, anytime: false };
  return {
    count: new Set([...outside, ...ofOthers]).size,
    changes: { ...(outside.length > 0 && period), ...(ofOthers.length > 0 && OF_ALL) },
  };
}
