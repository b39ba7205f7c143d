import { timeToHours } from '#core/lib/durations.ts';
import { readAmount } from '#core/lib/money.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { isTaskLine } from '../../document/isTaskLine.ts';

/** Why a typed text is no number of hours; nothing when it is one. A third of an hour may be typed as 0.333. */
export const findHoursError = (typed: string) =>
  Number(readAmount(typed) ?? 0) >= 0 ? undefined : 'Enter hours like 1.50.';

interface HoursChange {
  readonly shown: Partial<InvoiceLine>;
  readonly sent: Pick<InvoiceLine, 'invoice_duration'>;
}

/** What other hours change on a line, and what the server gets of that. They count to the hundredth. */
export function hoursChange(line: Pick<InvoiceLine, 'task_invoice'>, hours: number): HoursChange {
  const sent = { invoice_duration: Math.round(hours * 3600) };
  const time = timeToHours(sent.invoice_duration);
  return { shown: isTaskLine(line) ? { task_invoice: time } : { time, invoice_time_rounded: time }, sent };
}
