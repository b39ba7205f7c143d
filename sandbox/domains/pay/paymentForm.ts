import { PAYMENT_METHODS } from '#core/lib/payments.ts';
import type { PaymentMethod } from '#core/records/invoice.ts';
import { day, dollars, line, oneOf, orNone, text } from '../../sentFields.ts';

const METHODS = PAYMENT_METHODS.flatMap((method) => Object.keys(method) as PaymentMethod[]);

/** What owners write down of a payment or a transaction. */
export const PAYMENT_FORM = {
  type: orNone(oneOf(...METHODS)),
  check_no: line,
  amount: dollars,
  amount_to_send: dollars,
  fee: dollars,
  payed_at: day,
  paid_at: day,
  detail: text,
};
