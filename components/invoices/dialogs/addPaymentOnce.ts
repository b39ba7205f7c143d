import { createOnce, keptAsText, type Unanswered } from '#core/api/createOnce.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { Invoice, InvoicePayment } from '#core/records/invoice.ts';
import { addInvoicePayment, type NewInvoicePayment } from '#core/services/invoicePayments.ts';
import { getInvoice } from '#core/services/invoices.ts';

interface Sent {
  readonly payment: NewInvoicePayment;
  /** The payments that were known before. */
  readonly known: readonly InvoicePayment['id'][];
}

/**
 * Records a payment of an invoice once, though the answer to a try may be lost. `unanswered` keeps that try, `onKnown` gets
 * the invoice's payments when the server is asked for them.
 */
export function addPaymentOnce(
  { payments }: Pick<Invoice, 'payments'>,
  payment: NewInvoicePayment,
  unanswered: Unanswered<string>,
  onKnown: (payments: Invoice['payments']) => void,
) {
  const add = createOnce<Sent, { readonly invoice_payments: InvoicePayment }>(
    async (sent) => {
      const loaded = await getInvoice(payment.invoice_id);
      if (!loaded.success) return loaded;
      if (loaded.invoice.payments.every(({ id }) => sent.known.includes(id))) return addInvoicePayment(sent.payment);
      onKnown(loaded.invoice.payments);
      return ownRefusal('Somebody else has recorded a payment meanwhile. Check what remains to be paid.');
    },
    async (tried, wanted) => {
      const loaded = await getInvoice(payment.invoice_id);
      if (!loaded.success) return loaded;
      onKnown(loaded.invoice.payments);
      const made = loaded.invoice.payments.find(
        (other) => !tried.known.includes(other.id) && isSame(other, tried.payment),
      );
      if (!made) return undefined;
      if (isEqualObject(tried.payment, wanted.payment)) return { success: true, invoice_payments: made };
      unanswered.set(undefined); // what is wanted by now is another one
      return ownRefusal('What you sent before has arrived after all. Check what remains to be paid.');
    },
    keptAsText(unanswered),
  );
  return add({ payment, known: payments.map(({ id }) => id) });
}

const isSame = (stored: InvoicePayment, { amount, type, check_no, fee, check_date }: NewInvoicePayment) =>
  stored.amount === Number(amount) &&
  stored.type === type &&
  (stored.check_no ?? '') === (check_no ?? '') &&
  (stored.fee ?? 0) === Number(fee) &&
  (stored.check_date ?? '').slice(0, 10) === (check_date ?? '');
