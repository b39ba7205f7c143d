import type { InvoiceSums } from '#core/lib/invoices/invoiceTotal.ts';
import { roundToCents } from '#core/lib/money.ts';
import type { Invoice } from '#core/records/invoice.ts';

type StoredSums = Pick<Invoice, 'total' | 'service_fee_amount'>;

/** What an invoice comes to, where its record says something else: only one that follows its lines does. */
export function unsavedTotal(
  { total, service_fee_amount }: StoredSums,
  sums: Pick<InvoiceSums, 'total' | 'fee'>,
): StoredSums | undefined {
  if (sums.total === roundToCents(total ?? 0) && sums.fee === (service_fee_amount ?? 0)) return undefined;
  return { total: sums.total, service_fee_amount: sums.fee || null };
}
