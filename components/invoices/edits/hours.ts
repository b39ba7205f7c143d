import { findMoneyError, roundToCents } from '#core/lib/money.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { isTaskLine } from '../document/isTaskLine.ts';

/** Why a typed text is no number of hours; nothing when it is one. They count to the hundredth. */
export const findHoursError = (typed: string) => findMoneyError(typed) && 'Enter hours like 1.50.';

interface HoursChange {
  readonly shown: Partial<InvoiceLine>;
  readonly sent: Pick<InvoiceLine, 'invoice_duration'>;
}

/** What other hours change on a line, and what the server gets of that. */
export function hoursChange(line: Pick<InvoiceLine, 'task_invoice'>, hours: number): HoursChange {
  const sent = { invoice_duration: Math.round(hours * 3600) };
  const time = roundToCents(hours);
  return { shown: isTaskLine(line) ? { task_invoice: time } : { time, invoice_time_rounded: time }, sent };
}
