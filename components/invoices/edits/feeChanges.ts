import { serviceFee } from '#core/lib/invoices/invoiceTotal.ts';
import { roundToCents } from '#core/lib/money.ts';
import type { Invoice } from '#core/records/invoice.ts';

type Fee = Pick<Invoice, 'service_fee_percent' | 'service_fee_flat'>;
type WithFee = Fee & Pick<Invoice, 'total' | 'service_fee_amount'>;

/** What an invoice says of its service fee, and of the total that this is counted from. */
export function feeChanges(total: number, { service_fee_percent, service_fee_flat }: Fee): WithFee {
  const fee = { service_fee_percent: service_fee_percent || null, service_fee_flat: service_fee_flat || null };
  return { ...fee, service_fee_amount: serviceFee(total, fee) || null, total };
}

/** The total that comes to `amount` once its fee is added: what somebody types is what the client has to pay. */
export function totalOfAmount(amount: number, fee: Fee): Pick<WithFee, 'total' | 'service_fee_amount'> {
  const rest = amount * (1 - (fee.service_fee_percent ?? 0) / 100) - (fee.service_fee_flat ?? 0);
  const total = Math.max(0, roundToCents(rest));
  return { total, service_fee_amount: roundToCents(amount - total) || null };
}
