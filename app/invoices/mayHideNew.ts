import { now } from '#core/lib/time.ts';
import type { InvoiceListFilters } from './list/invoiceFilters.ts';

/** Whether invoices that were written just now may be left out of the list. */
export function mayHideNew({ tab, month, status, client, search, amount }: InvoiceListFilters): boolean {
  const today = now();
  const isOtherTime = (tab !== 'all' && tab !== today.format('YYYY')) || (month !== 0 && month !== today.month() + 1);
  const isOtherStatus = status.length > 0 && !status.includes('open');
  return isOtherTime || isOtherStatus || [client, search, amount].some((text) => text.trim() !== '');
}
