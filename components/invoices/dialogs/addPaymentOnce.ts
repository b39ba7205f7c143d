import { createOnce, keptAsText, type Unanswered } from '#core/api/createOnce.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { invoiceAmount } from '#core/lib/invoices/invoiceTotal.ts';
import type { Invoice, InvoicePayment } from '#core/records/invoice.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { addInvoicePayment, type NewInvoicePayment } from '#core/services/invoicePayments.ts';
import { getInvoice } from '#core/services/invoices.ts';

/** A try, as `unanswered` keeps it in JSON. */
export interface SentPayment {
  readonly payment: NewInvoicePayment;
  /** The payments that were known before. */
  readonly known: readonly InvoicePayment['id'][];
}

/** What has to be known of an invoice before money is recorded on it. */
export type PayableInvoice = Pick<Invoice, 'payments' | 'status' | 'total' | 'service_fee_amount'>;

/** What such a try has made, if its invoice has it. */
export const findTried = (payments: Invoice['payments'], { payment, known }: SentPayment): InvoicePayment | undefined =>
  payments.find((other) => !known.includes(other.id) && isSame(other, payment));

interface Findings {
  /** Gets the invoice as it is by now when the server is asked for it. */
  readonly onKnown: (now: PayableInvoice) => void;
  /** Gets what a former try has made where another payment is wanted by now, maybe of another invoice. */
  readonly onArrived?: (made: InvoicePayment) => void;
  /** Gives what keeps a new one from being sent, once it is known that no former try has made it. */
  readonly findDoubt?: () => Promise<ServiceFailure | undefined>;
}

/** Records a payment of an invoice once, though the answer to a try may be lost. `unanswered` keeps that try. */
export function addPaymentOnce(
  invoice: PayableInvoice,
  payment: NewInvoicePayment,
  unanswered: Unanswered<string>,
  { onKnown, onArrived, findDoubt }: Findings,
) {
  const add = createOnce<SentPayment, { readonly invoice_payments: InvoicePayment }>(
    async (sent) => {
      const findOutdated = async () => {
        const loaded = await getInvoice(payment.invoice_id);
        if (!loaded.success) return loaded;
        const change = findChange(invoice, loaded.invoice, sent.known);
        if (!change) return undefined;
        onKnown(payableOf(loaded.invoice));
        return ownRefusal(change);
      };
      // Nobody is asked about an outdated sum, and a question takes its time.
      const doubt = (await findOutdated()) ?? (findDoubt && ((await findDoubt()) ?? (await findOutdated())));
      return doubt ?? addInvoicePayment(sent.payment);
    },
    async (tried, wanted) => {
      const loaded = await getInvoice(tried.payment.invoice_id);
      if (!loaded.success) return loaded;
      if (tried.payment.invoice_id === payment.invoice_id) onKnown(payableOf(loaded.invoice));
      const made = findTried(loaded.invoice.payments, tried);
      if (!made) return undefined;
      if (isEqualObject(tried.payment, wanted.payment)) return { success: true, invoice_payments: made };
      unanswered.set(undefined); // what is wanted by now is another one
      onArrived?.(made);
      return ownRefusal('What you sent before has arrived after all. Check what remains to be paid.');
    },
    keptAsText(unanswered),
  );
  return add({ payment, known: invoice.payments.map(({ id }) => id) });
}

const payableOf = ({ payments, status, total, service_fee_amount }: Invoice): PayableInvoice => {
  return { payments, status, total, service_fee_amount };
};

/** Why a payment may not be meant any more. */
function findChange(
  before: PayableInvoice,
  now: PayableInvoice,
  known: readonly InvoicePayment['id'][],
): string | undefined {
  if (now.status === 'voided' && before.status !== 'voided') {
    return 'Somebody else has voided this invoice meanwhile. Record the money for the next one.';
  }
  if (now.payments.some(({ id }) => !known.includes(id))) {
    return 'Somebody else has recorded a payment meanwhile. Check what remains to be paid.';
  }
  if (invoiceAmount(now) !== invoiceAmount(before)) {
    return 'The invoice has changed meanwhile. Check what remains to be paid.';
  }
  return undefined;
}

const isSame = (stored: InvoicePayment, { amount, type, check_no, fee, check_date }: NewInvoicePayment) =>
  stored.amount === Number(amount) &&
  stored.type === type &&
  (stored.check_no ?? '') === (check_no ?? '') &&
  (stored.fee ?? 0) === Number(fee) &&
  (stored.check_date ?? '').slice(0, 10) === (check_date ?? '');
