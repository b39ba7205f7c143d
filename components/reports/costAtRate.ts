import { lineAmount } from '#core/lib/invoices/lineAmount.ts';
import { roundToCents } from '#core/lib/money.ts';

/** What hours cost, to the cent, as an invoice counts them. */
export function costAtRate(hours: number | null, rate: number): number {
  return roundToCents(lineAmount({ client_rate: rate, time: hours }));
}
