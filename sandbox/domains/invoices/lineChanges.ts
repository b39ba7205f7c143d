/*
 * Turns what a page sends about one invoice line into fields for the rows behind it, and writes
 * none of them itself. `timerChanges` serves lines of tracked time, which may stand for several
 * timers, and `itemChanges` those of a single item. Both read the same form, `LINE`, and hand back
 * only what follows from the fields that were sent.
 */
import { roundToCents } from '#core/lib/money.ts';
import { type Call, found } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { amount, instant, isYes, readFields, required, text } from '../../sentFields.ts';
import { dayIn } from '../../zones.ts';
import { ownPortion } from '../money/billingOfExpense.ts';
import { moneyZone } from '../money/moneyPeriod.ts';
import type { TaskRow } from '../tasks/taskRecords.ts';
import { visibleTasks } from '../tasks/tasks.ts';
import { sentWords } from '../time/timerFields.ts';
import type { TimerRow } from '../time/timerRecords.ts';
import { toHours } from '../time/timerTerms.ts';
import { ownMonth } from './chargedMonths.ts';
import type { InvoiceItemRow } from './invoiceRecords.ts';
import { shareHours } from './shareHours.ts';

/** Milliseconds. */
const HALF_A_DAY = 43_200_000;

const LINE = {
  report_at: instant,
  invoice_notes: text,
  // Rate and duration may be left out, but not sent empty.
  client_rate: (value: unknown) => required(amount(value)),
  invoice_duration: (value: unknown) => required(amount(value)),
  is_billable: isYes,
};

/** What was sent of a line, for each timer behind it. Typed hours are shared out among them. */
export function timerChanges(
  timers: readonly TimerRow[],
  call: Call,
): (readonly [row: TimerRow, fields: Partial<TimerRow>])[] {
  const { task_id } = call.sent;
  const { invoice_duration, ...fields } = readFields(LINE, call.sent);
  // Hours billed earlier go before tracked ones as the measure for sharing out the new figure.
  const hours = timers.map((row) => toHours(row.invoice_duration ?? row.duration));
  const shares = invoice_duration === undefined ? [] : shareHours(invoice_duration, hours);
  return timers.map((row, place) => {
    const time = shares[place] === undefined ? {} : { invoice_duration: shares[place] };
    // `sentWords` is given the task alone, so it doesn't read the rest of the line's fields.
    return [row, { ...fields, ...time, ...(task_id ? sentWords(row, { ...call, sent: { task_id } }) : {}) }];
  });
}

export function itemChanges(row: InvoiceItemRow, call: Call): Partial<InvoiceItemRow> {
  const { sent } = call;
  const { report_at, invoice_notes, client_rate, invoice_duration, is_billable } = readFields(LINE, sent);
  const task = sent.task_id ? taskOf(sent.task_id, call) : undefined;
  // A new date keeps the month that was charged, and a new price or duration keeps the portion of
  // the expense. Durations come in seconds: 5400 becomes 1.5 hours. A task without a project
  // leaves the item in its own.
  return {
    ...(report_at && { ...ownMonth(row), date: dayFrom(report_at, call) }),
    ...(invoice_notes !== undefined && { description: invoice_notes ?? '' }),
    ...((client_rate ?? invoice_duration) !== undefined && ownPortion(row)),
    ...(client_rate !== undefined && { amount: client_rate }),
    ...(invoice_duration !== undefined && { hours: roundToCents(invoice_duration / 3600) }),
    ...(is_billable !== undefined && { is_billable }),
    ...(task && { task_id: task.id, project_id: task.project_id ?? row.project_id }),
  };
}

/** Pages send the midnight at which a day begins for the company. */
const dayFrom = (midnight: string, call: Call) =>
  dayIn(moneyZone(call), serverTime(new Date(Date.parse(`${midnight}Z`) + HALF_A_DAY)));

function taskOf(id: unknown, call: Call): TaskRow {
  return found(
    visibleTasks(call).find((row) => row.id === id),
    'Task',
  );
}
