import { groupBy } from '#core/lib/groupBy.ts';
import { groupLines } from '#core/lib/invoices/groupLines.ts';
import { lineHours } from '#core/lib/invoices/lineAmount.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';

/** Above the ids of all timers and items, since a line is changed and taken off by its id alone. */
const FIRST_TASK_LINE = 1_000_000_000;

interface LinesByTask {
  /** What was done for a contract's price, or without a task. */
  readonly timers: readonly InvoiceLine[];
  readonly tasks: readonly InvoiceLine[];
}

/** One line for all of a task's time at one rate, so that both ways to show an invoice come to one total. */
export function linesByTask(lines: readonly InvoiceLine[]): LinesByTask {
  const hourly = new Set(groupLines(lines).projects.flatMap((group) => group.lines));
  const ofTask = (line: InvoiceLine) => hourly.has(line) && line.task_id !== null;
  const groups = groupBy(lines.filter(ofTask), (line) => `${line.task_id} ${line.client_rate} ${line.is_billable}`);
  return {
    timers: lines.filter((line) => !ofTask(line)),
    tasks: [...groups.values()].map((its) => {
      const { time: _time, invoice_time_rounded: _rounded, ...first } = its[0]!;
      return {
        ...first,
        id: FIRST_TASK_LINE + Math.min(...its.map(({ id }) => id)),
        task_invoice: addAmounts(its.map(lineHours)),
        invoice_time_rounded: null,
        duration: its.reduce((sum, { duration }) => sum + duration, 0),
      };
    }),
  };
}

/** The timers that a line of an invoice stands for; of a timer's own line that timer. */
export function timersOfLine(id: number, lines: readonly InvoiceLine[]): readonly InvoiceLine[] {
  if (id < FIRST_TASK_LINE) return lines.filter((line) => line.id === id);
  const first = lines.find((line) => line.id === id - FIRST_TASK_LINE);
  const isSame = ({ task_id, client_rate, is_billable }: InvoiceLine) =>
    task_id === first?.task_id && client_rate === first?.client_rate && is_billable === first?.is_billable;
  return linesByTask(lines).tasks.length > 0 && first ? lines.filter(isSame) : [];
}
