import type { Invoice } from '../../records/invoice.ts';
import { addAmounts, roundToCents } from '../money.ts';
import { type BilledLine, groupLines } from './groupLines.ts';
import { lineAmount } from './lineAmount.ts';

/** What lines come to in dollars: each contract's price once, all other billable work by the hour. */
export function subtotal(lines: readonly BilledLine[]): number {
  const { projects, contracts } = groupLines(lines);
  return roundToCents([...projects, ...contracts].reduce((sum, { amount }) => sum + amount, 0));
}

/** What the lines that are not billed would have come to. */
export function discount(lines: readonly BilledLine[]): number {
  const unbilled = groupLines(lines).projects.flatMap((group) => group.lines.filter((line) => !line.is_billable));
  return roundToCents(unbilled.reduce((sum, line) => sum + lineAmount(line), 0));
}

type Fee = Pick<Invoice, 'service_fee_percent' | 'service_fee_flat'>;

/** What has to be added so that the total is left once a payment service has taken its percentage and its flat part. */
export function serviceFee(total: number, { service_fee_percent, service_fee_flat }: Fee): number {
  const percent = service_fee_percent ?? 0;
  const flat = service_fee_flat ?? 0;
  if (!(percent > 0 || flat > 0) || percent >= 100) return 0;
  return roundToCents((total + flat) / (1 - percent / 100) - total);
}

/** What the client has to pay: the stored total with its fee. Who has just changed lines asks `sumInvoice`. */
export function invoiceAmount({ total, service_fee_amount }: Pick<Invoice, 'total' | 'service_fee_amount'>): number {
  return roundToCents((total ?? 0) + (service_fee_amount ?? 0));
}

type Payments = readonly Pick<Invoice['payments'][number], 'amount'>[];

interface Balance {
  readonly paid: number;
  readonly remaining: number;
}

/** What has been paid of an amount, and what is left of it. */
export function balance(amount: number, payments: Payments): Balance {
  const paid = addAmounts(payments.map((payment) => payment.amount));
  return { paid, remaining: roundToCents(amount - paid) };
}

export interface InvoiceSums extends Balance {
  /** Without the fee. */
  readonly total: number;
  readonly fee: number;
  /** What the client has to pay, whoever asks: document, paper, link and payment dialog. */
  readonly amount: number;
  /** Where the lines and the stored total disagree: what it would be by the other one. */
  readonly other?: number;
  /** What a total that was agreed on adds to its lines, or takes off them. */
  readonly adjustment?: number;
}

type Summed = Fee &
  Pick<Invoice, 'status' | 'total' | 'total_locked' | 'is_locked' | 'service_fee_amount'> & {
    readonly payments: Payments;
  };

/** Whether an invoice comes to what its lines do: while it is open, or once they were changed in this window. */
export const followsLines = (invoice: Pick<Invoice, 'status' | 'total_locked' | 'is_locked'>, isEdited = false) =>
  (invoice.status === 'open' || isEdited) && !invoice.total_locked && !invoice.is_locked;

/** What an invoice comes to. Its stored total counts, unless it follows its lines. */
export function sumInvoice(invoice: Summed, lines: readonly BilledLine[], isEdited = false): InvoiceSums {
  const stored = { total: roundToCents(invoice.total ?? 0), fee: invoice.service_fee_amount ?? 0 };
  const total = subtotal(lines);
  const counted = { total, fee: serviceFee(total, invoice) };
  const [shown, other] = followsLines(invoice, isEdited) ? [counted, stored] : [stored, counted];
  const amount = roundToCents(shown.total + shown.fee);
  // A price for work without rates has nothing to differ from.
  const isAdjusted = invoice.total_locked && total !== 0 && stored.total !== total;
  return {
    ...shown,
    amount,
    ...(shown.total !== other.total && { other: roundToCents(other.total + other.fee) }),
    ...(isAdjusted && { adjustment: roundToCents(stored.total - total) }),
    ...balance(amount, invoice.payments),
  };
}
