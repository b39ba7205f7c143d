/*
 * Turns timers into flat records for an export, one for each timer and in the same order, with the
 * column titles as keys. Amounts come from the same functions as in the table, and names from the
 * given lists.
 */
import type { ExportedRecord } from '#components/reports/export/exportRecords.ts';
import { type NamedLists, readTimerNames } from '#components/reports/export/readTimerNames.ts';
import { withRate } from '#components/reports/export/withRate.ts';
import { formatMoment } from '#components/reports/formatMoment.ts';
import { timeToHours } from '#core/lib/durations.ts';
import { earnedAmount } from '#core/lib/earnedAmount.ts';
import type { Timer } from '#core/records/timer.ts';
import { clientAmount } from './clientAmount.ts';

/** Payable timers as they are exported. */
export function toExportedPayables(timers: readonly Timer[], lists: NamedLists): ExportedRecord[] {
  // Made once for all timers, ahead of the loop.
  const namesOf = readTimerNames(lists);
  return timers.map((timer) => {
    const { client, project, user } = namesOf(timer);
    // Time is the timer's own duration, but the client's amount goes by `invoice_duration` where
    // there is one: 1 hour worked and 2 invoiced at $10 gives a Time of 1 and $20.
    return {
      ID: timer.id,
      'Invoice #': timer.invoice_id ?? '',
      Status: timer.is_paid ? 'Paid' : '',
      'Total Amount (Client Rate)': withRate(clientAmount(timer), timer.client_rate),
      'Earned Amount (User Rate)': withRate(earnedAmount(timer), timer.user_rate),
      Client: client ?? '',
      Project: project ?? '',
      Report_at: formatMoment(timer.report_at),
      User: user ?? '',
      Time: timeToHours(timer.duration),
      Task: timer.task_title,
      Note: timer.invoice_notes,
    };
  });
}
