import { balance } from '#core/lib/invoices/invoiceTotal.ts';
import { addAmounts } from '#core/lib/money.ts';
import { plainNumber } from '#core/lib/plainNumber.ts';
import type { ClientPayment, PaymentMethod } from '#core/records/invoice.ts';

/** Money that is about to be recorded. */
export interface Incoming {
  /** The client, or who gets its invoices: either may be written down as having paid. */
  readonly payer_id: string;
  readonly type: PaymentMethod;
  readonly check_no: string;
  /** Dollars. */
  readonly amount: number;
  /** It is what one invoice gets, maybe not all that came in. */
  readonly isPart: boolean;
}

/** Money that is there already. */
export interface Recorded {
  readonly client: string;
  /** Dollars: the whole of it. */
  readonly amount: number;
}

/**
 * Finds the same check or transaction among the payments of clients. Of a check that was spread over invoices in their own
 * dialogs, each part stands there as a payment: together they are what the paper says.
 */
export function findRecorded(payments: readonly ClientPayment[], money: Incoming): Recorded | undefined {
  const number = plainNumber(money.check_no);
  if (!number) return undefined;
  const same = payments.filter(
    ({ client, check_no }) =>
      client && (client.billable_client_id ?? client.id) === money.payer_id && plainNumber(check_no) === number,
  );
  const found = same.find(
    (payment) => wholeOf(payment) === money.amount || (money.isPart && has(payment, money.amount)),
  );
  const together = addAmounts(same.map(wholeOf));
  const isSpread = !money.isPart && same.every(isOfOneInvoice) && together > 0 && together <= money.amount;
  if (!found && !isSpread) return undefined;
  return { client: same[0]!.client!.name, amount: found ? wholeOf(found) : together };
}

const wholeOf = ({ amount }: ClientPayment) => Number(amount ?? 0);

/** Whether an invoice got just that of it, or could still get it. */
function has(payment: ClientPayment, amount: number): boolean {
  const { invoice_payments: parts } = payment;
  return (
    parts.some((part) => part.amount === amount) || (amount > 0 && balance(wholeOf(payment), parts).remaining >= amount)
  );
}

/** Whether it came in for one invoice: such a payment follows what that got, until it is saved by itself. */
export const isOfOneInvoice = (payment: ClientPayment) =>
  payment.invoice_payments.length === 1 && payment.invoice_payments[0]!.amount === wholeOf(payment);
