import { costAtRate } from '#components/reports/costAtRate.ts';
import type { ExportedRecord } from '#components/reports/export/exportRecords.ts';
import { type NamedLists, readTimerNames } from '#components/reports/export/readTimerNames.ts';
import { withRate } from '#components/reports/export/withRate.ts';
import { formatMoment } from '#components/reports/formatMoment.ts';
import { timeToHours } from '#core/lib/durations.ts';
import { workerRate } from '#core/lib/workerRate.ts';
import type { Timer } from '#core/records/timer.ts';

/** Invoiceable timers as they are exported. */
export function toExportedTime(timers: readonly Timer[], lists: NamedLists): ExportedRecord[] {
  const namesOf = readTimerNames(lists);
  return timers.map((timer) => {
    const { client, project, user } = namesOf(timer);
    const [clientRate, userRate] = [timer.client_rate ?? 0, workerRate(timer)];
    return {
      ID: timer.id,
      'Total Amount (Client Rate)': withRate(costAtRate(timer.invoice_time, clientRate), clientRate),
      'Earned Amount (User Rate)': withRate(costAtRate(timer.invoice_time, userRate), userRate),
      Client: client ?? '',
      Project: project ?? '',
      Report_at: formatMoment(timer.report_at),
      User: user ?? '',
      Time: timeToHours(timer.duration),
      Task: timer.task_title ?? '',
    };
  });
}
