import { groupBy } from '#core/lib/groupBy.ts';
import { groupLines } from '#core/lib/invoices/groupLines.ts';
import { lineHours } from '#core/lib/invoices/lineAmount.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import type { TimerRecords } from '../time/timerRecords.ts';
import { FIRST_ITEM, FIRST_TASK_LINE } from './lineIds.ts';

interface LinesByTask {
  /** What was done for a contract's price, or without a task, and what is no tracked time. */
  readonly timers: readonly InvoiceLine[];
  readonly tasks: readonly InvoiceLine[];
}

/** One line for all of a task's time at one rate, so that both ways to show an invoice come to one total. */
export function linesByTask(lines: readonly InvoiceLine[], records: Pick<TimerRecords, 'timers'>): LinesByTask {
  const groups = taskGroups(lines, records);
  const grouped = new Set(groups.flat());
  return {
    timers: lines.filter((line) => !grouped.has(line)),
    tasks: groups.map((its) => {
      const { time: _time, ...first } = its[0]!;
      return {
        ...first,
        id: FIRST_TASK_LINE + Math.min(...its.map(({ id }) => id)),
        task_invoice: addAmounts(its.map(lineHours)),
        invoice_time_rounded: null,
        invoice_duration: null,
        duration: its.reduce((sum, { duration }) => sum + duration, 0),
      };
    }),
  };
}

/** The ids of the timers that a task's line stands for. */
export function timersBehind(
  taskLine: number,
  lines: readonly InvoiceLine[],
  records: Pick<TimerRecords, 'timers'>,
): number[] {
  const group = taskGroups(lines, records).find((its) => its.some(({ id }) => FIRST_TASK_LINE + id === taskLine));
  return (group ?? []).map(({ id }) => id);
}

function taskGroups(
  lines: readonly InvoiceLine[],
  { timers }: Pick<TimerRecords, 'timers'>,
): readonly (readonly InvoiceLine[])[] {
  const hourly = groupLines(lines).projects.flatMap((group) => group.lines);
  const ofTasks = hourly.filter(({ id, task_id }) => task_id !== null && id < FIRST_ITEM);
  const ids = new Set(ofTasks.map(({ id }) => id));
  const changedAs = new Map(timers.filter(({ id }) => ids.has(id)).map((row) => [row.id, row.task_line]));
  const keyOf = (line: InvoiceLine) =>
    [line.task_id, line.client_rate, line.is_billable, changedAs.get(line.id)].join(' ');
  return [...groupBy(ofTasks, keyOf).values()];
}
