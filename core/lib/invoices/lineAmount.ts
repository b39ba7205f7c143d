import type { InvoiceLine } from '../../records/invoice.ts';
import { roundToCents } from '../money.ts';

export type PricedLine = Pick<InvoiceLine, 'client_rate' | 'time' | 'task_invoice'>;

/** The hours that a line bills: of all its task's time, or of a timer, which counts in whole hundredths. */
export function lineHours({ time, task_invoice }: Omit<PricedLine, 'client_rate'>): number {
  return task_invoice ?? roundToCents(time ?? 0);
}

/** Dollars, not rounded: sums and what shows them do that. */
export function lineAmount(line: PricedLine): number {
  return (line.client_rate ?? 0) * lineHours(line);
}
