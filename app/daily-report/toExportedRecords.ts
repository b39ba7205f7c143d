import type { ExportedRecord } from '#components/reports/export/exportRecords.ts';
import { type NamedLists, readTimerNames } from '#components/reports/export/readTimerNames.ts';
import { formatMoment } from '#components/reports/formatMoment.ts';
import { timeToHours } from '#core/lib/durations.ts';
import { totalToDecimal } from '#core/lib/money.ts';
import type { Timer } from '#core/records/timer.ts';
import { earnedBy } from './earnings.ts';

/** Timers as the report exports them. */
export function toExportedRecords(timers: readonly Timer[], lists: NamedLists): ExportedRecord[] {
  const namesOf = readTimerNames(lists);
  return timers.map((timer) => {
    const { client, project, user } = namesOf(timer);
    return {
      ID: timer.id,
      Earned: totalToDecimal(earnedBy(timer)),
      'User Rate': totalToDecimal(timer.user_rate ?? 0),
      Client: client,
      Project: project,
      Report_at: formatMoment(timer.report_at),
      User: user,
      Time: timeToHours(timer.duration),
      Task: timer.task_title,
    };
  });
}
