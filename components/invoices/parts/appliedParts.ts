import { isStillThere } from '#core/api/isStillThere.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { parseRecord } from '#core/lib/parseRecord.ts';
import type { Company } from '#core/records/company.ts';
import type { ClientPayment, Invoice, InvoiceNumber, InvoicePayment } from '#core/records/invoice.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { NewInvoicePayment } from '#core/services/invoicePayments.ts';
import { getInvoice } from '#core/services/invoices.ts';
import { readSession } from '#core/session/session.ts';
import { partsAt } from '#core/session/unsentKinds.ts';
import { unsentRecords } from '#core/session/unsentRecords.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { addPaymentOnce, findTried, type PayableInvoice, type SentPayment } from '../dialogs/addPaymentOnce.ts';
import { type Found, lookFor } from './lookFor.ts';

/** What an invoice got of a client's payment that isn't saved yet. */
interface AppliedPart {
  readonly invoice_id: InvoiceNumber;
  /** Whose invoice that is. */
  readonly company: Company['id'] | undefined;
  /** None until the server's answer is there. */
  readonly id?: InvoicePayment['id'];
  /**
   * Since somebody first pressed "Save": the other payments of clients that there were. The answer may be lost, so whatever else
   * has this part keeps it.
   */
  readonly others?: readonly ClientPayment['id'][];
  /** That save has no answer yet. */
  readonly isSaving?: boolean;
}

const unsent = unsentRecords<AppliedPart>('appliedPart');

/**
 * Parts that are on their invoices already, and stay there only if the payment is saved. Each stands on this machine from
 * before it is sent, so that whatever ends the page doesn't leave an invoice paid by nothing.
 */
export const appliedParts = {
  newKey: makeUuid,

  /** Whether the last try has no answer: the invoice may have the part all the same. */
  isUnanswered: (key: string) => unsent.sent(key).now() !== undefined,

  async apply(
    key: string,
    invoice: Invoice,
    payment: NewInvoicePayment,
    onKnown: (now: PayableInvoice) => void,
    onArrived: (made: InvoicePayment) => void,
  ) {
    const { invoice_id } = payment;
    const company = readSession()?.companyUser?.company_id;
    if (!unsent.has(key)) unsent.keep(key, { invoice_id, company }, `For invoice ${invoice_id}`);
    const creation = await addPaymentOnce(invoice, payment, unsent.sent(key), {
      onKnown,
      onArrived(made) {
        appliedParts.keep(key, made);
        onArrived(made);
      },
    });
    if (creation.outcome === 'done') appliedParts.keep(key, creation.answer.invoice_payments);
    else if (!appliedParts.isUnanswered(key) && !unsent.read(key)?.id) unsent.remove(key);
    return creation;
  },

  keep: (key: string, { id, invoice_id }: InvoicePayment) =>
    unsent.keep(key, { id, invoice_id, company: unsent.read(key)?.company }, `For invoice ${invoice_id}`),

  /** Looks for a part whose answer was lost. Where its invoice doesn't have it, it is forgotten. */
  async find(key: string, pauses: readonly number[] = [0]): Promise<ServiceFailure | Found<InvoicePayment>> {
    const tried = parseRecord<SentPayment>(unsent.sent(key).now() ?? '') as SentPayment | undefined;
    const found = await lookFor<InvoicePayment>(tried ? pauses : [], async () => {
      const loaded = await getInvoice(tried!.payment.invoice_id, false, new AbortController().signal);
      if (isStillThere(loaded)) return loaded;
      const made = loaded.success ? findTried(loaded.invoice.payments, tried!) : undefined;
      return { success: true, made: made && isOfOther(key, made) ? undefined : made };
    });
    if (!found.success) return found;
    if (found.made) {
      unsent.sent(key).set(undefined);
      appliedParts.keep(key, found.made);
    } else unsent.remove(key);
    return found;
  },

  /** To be called before the request that keeps them. */
  noteSave(keys: readonly string[], others: readonly ClientPayment['id'][]): void {
    for (const key of keys) {
      const part = unsent.read(key);
      if (part) unsent.keep(key, { others, ...part, isSaving: true });
    }
  },

  /** The server has answered, and doesn't keep them. */
  noteRefusal(keys: readonly string[]): void {
    for (const key of keys) {
      const part = unsent.read(key);
      if (part) unsent.keep(key, { ...part, isSaving: false });
    }
  },

  /** They are saved, or deleted by the person. */
  forget: (keys: readonly string[]) => keys.forEach((key) => unsent.remove(key)),

  read: unsent.read,
  /** Calls back with what no open window is at work on, and with what the second function names. */
  eachLeft: unsent.sendLeft,
};

/** Whether a payment may be what the person has applied since, in another dialog. */
function isOfOther(key: string, { id, invoice_id }: InvoicePayment): boolean {
  const keys = [...unsentTexts.now().keys()].flatMap((place) => partsAt('appliedPart', place) ?? []);
  return keys.some((other) => {
    const part = other === key ? undefined : unsent.read(other);
    return part?.invoice_id === invoice_id && (part.id ?? id) === id;
  });
}
