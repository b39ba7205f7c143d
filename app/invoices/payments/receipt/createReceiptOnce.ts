/*
 * Saves a new client payment and, when an earlier try got no answer, first looks among the
 * server's payments for what that try made. A found payment is reused if the form is unchanged, or
 * saved again under its id if the form has changed since. The matching rests on what was kept with
 * the try: its form and the payment ids known before it.
 */
import { createOnce, keptAsText, type Unanswered } from '#core/api/createOnce.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { ClientPayment } from '#core/records/invoice.ts';
import { type ClientPaymentForm, getClientPayments, saveClientPayment } from '#core/services/clientPayments.ts';

interface Sent {
  readonly form: ClientPaymentForm;
  /** The payments of clients that there were before. */
  readonly known: readonly ClientPayment['id'][];
}

/** What a try without an answer has made, if these payments have it. */
export function findMade(
  payments: readonly ClientPayment[],
  unanswered: Unanswered<string>,
): ClientPayment | undefined {
  const tried = keptAsText<Sent>(unanswered).now();
  return tried && payments.find((payment) => isMadeBy(tried, payment));
}

/** Gives what saves a new payment of a client once, though the answer to a try may be lost or the page end before it. */
export const createReceiptOnce = (unanswered: Unanswered<string>) =>
  createOnce<Sent, { readonly new_client_payment?: ClientPayment | null }>(
    ({ form }) => saveClientPayment(form),
    async (tried, { form: wanted }) => {
      // A failed load is returned as it is, so nothing is saved while it is unknown what the
      // earlier try made.
      const loaded = await getClientPayments(new AbortController().signal);
      if (!loaded.success) return loaded;
      const made = loaded.client_payments.find((payment) => isMadeBy(tried, payment));
      if (!made) return undefined;
      if (isEqualObject(tried.form, wanted)) return { success: true, new_client_payment: made };
      // Parts of the made payment that the wanted form lacks keep their ids in the new save, and
      // their amounts are taken off: 100 wanted with another part of 30 sends 70.00.
      const others = made.invoice_payments.filter(({ id }) => !wanted.applied_invoice_ids.includes(id));
      return saveClientPayment({
        ...wanted,
        id: made.id,
        amount: addAmounts([Number(wanted.amount), ...others.map(({ amount }) => -(amount ?? 0))]).toFixed(2),
        applied_invoice_ids: [...wanted.applied_invoice_ids, ...others.map(({ id }) => id)],
      });
    },
    keptAsText(unanswered),
  );

function isMadeBy({ form, known }: Sent, { invoice_payments, ...payment }: ClientPayment): boolean {
  // An older payment may look just the same, so known ids are ruled out first.
  if (known.includes(payment.id)) return false;
  const { applied_invoice_ids: parts } = form;
  // One shared part is enough; the other fields are compared only for a payment without parts.
  if (parts.length > 0) return invoice_payments.some(({ id }) => parts.includes(id));
  return (
    payment.client?.id === form.client_id &&
    (payment.type ?? 'check') === form.type &&
    (payment.check_no ?? '') === (form.check_no ?? '') &&
    Number(payment.amount) === Number(form.amount) &&
    (payment.payment_date ?? '').slice(0, 10) === (form.payment_date ?? '')
  );
}
