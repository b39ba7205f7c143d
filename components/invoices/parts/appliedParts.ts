import { isStillThere } from '#core/api/isStillThere.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { parseRecord } from '#core/lib/parseRecord.ts';
import type { ClientPayment, Invoice, InvoiceNumber, InvoicePayment } from '#core/records/invoice.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { getClientPayments } from '#core/services/clientPayments.ts';
import { deleteInvoicePayment, type NewInvoicePayment } from '#core/services/invoicePayments.ts';
import { getInvoice } from '#core/services/invoices.ts';
import { unsentRecords } from '#core/session/unsentRecords.ts';
import { addPaymentOnce, findTried, type SentPayment } from '../dialogs/addPaymentOnce.ts';

/** What an invoice got of a client's payment that isn't saved yet. */
interface AppliedPart {
  readonly invoice_id: InvoiceNumber;
  /** None until the server's answer is there. */
  readonly id?: InvoicePayment['id'];
  /**
   * Since somebody first pressed "Save": the other payments of clients that there were. The answer may be lost, so whatever else
   * has this part keeps it.
   */
  readonly others?: readonly ClientPayment['id'][];
}

const unsent = unsentRecords<AppliedPart>('appliedPart');
/** Those of this window that no dialog is going to save any more. */
const givenUp = new Set<string>();

/** What became of a part that was to be taken back. */
export interface Outcome {
  readonly number: InvoiceNumber;
  /** "later": the server can't be reached. "kept": a save had arrived after all. */
  readonly is: 'gone' | 'later' | 'kept' | 'refused';
}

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
    onKnown: (payments: Invoice['payments']) => void,
    onArrived: (made: InvoicePayment) => void,
  ) {
    const { invoice_id } = payment;
    if (!unsent.has(key)) unsent.keep(key, { invoice_id }, `For invoice ${invoice_id}`);
    const creation = await addPaymentOnce(invoice, payment, unsent.sent(key), onKnown, (made) => {
      appliedParts.keep(key, made);
      onArrived(made);
    });
    if (creation.outcome === 'done') appliedParts.keep(key, creation.answer.invoice_payments);
    else if (!appliedParts.isUnanswered(key) && !unsent.read(key)?.id) unsent.remove(key);
    return creation;
  },

  keep: (key: string, { id, invoice_id }: InvoicePayment) =>
    unsent.keep(key, { id, invoice_id }, `For invoice ${invoice_id}`),

  /** Looks for a part whose answer was lost. Where its invoice doesn't have it, it is forgotten. */
  async find(
    key: string,
  ): Promise<ServiceFailure | { readonly success: true; readonly made: InvoicePayment | undefined }> {
    const tried = parseRecord<SentPayment>(unsent.sent(key).now() ?? '') as SentPayment | undefined;
    if (!tried) return { success: true, made: undefined };
    const loaded = await getInvoice(tried.payment.invoice_id, false, new AbortController().signal);
    if (!loaded.success && Number(loaded.status) !== 404) return loaded;
    const made = loaded.success ? findTried(loaded.invoice.payments, tried) : undefined;
    if (made) {
      unsent.sent(key).set(undefined);
      appliedParts.keep(key, made);
    } else unsent.remove(key);
    return { success: true, made };
  },

  /** To be called before the request that keeps them. */
  noteSave(keys: readonly string[], others: readonly ClientPayment['id'][]): void {
    for (const key of keys) {
      const part = unsent.read(key);
      if (part && !part.others) unsent.keep(key, { ...part, others });
    }
  },

  /** They are saved, or deleted by the person. */
  forget: (keys: readonly string[]) => keys.forEach((key) => unsent.remove(key)),

  /** Their dialog is gone, whatever has taken it away: they are taken back with what closed pages have left. */
  giveUp: (keys: readonly string[]) => keys.forEach((key) => givenUp.add(key)),

  /** The person gives them up. */
  async takeBack(keys: readonly string[]): Promise<readonly Outcome[]> {
    appliedParts.giveUp(keys);
    const outcomes = await Promise.all(keys.map(takeBack));
    return outcomes.filter((outcome) => outcome !== undefined);
  },

  /**
   * What a closed page has left, and what was given up here in vain. When the person leaves, also what is open. `onEnd` gets
   * what ends together: parts of another window may end much later, when that is closed.
   */
  async takeBackLeft(isLeaving: boolean, onEnd: (outcomes: readonly Outcome[]) => void): Promise<void> {
    let running = 0;
    let ended: Outcome[] = [];
    await unsent.sendLeft(
      async (key) => {
        running++;
        const outcome = await takeBack(key);
        running--;
        if (outcome) ended.push(outcome);
        if (running > 0 || ended.length === 0) return;
        onEnd(ended);
        ended = [];
      },
      (key) => isLeaving || givenUp.has(key),
    );
  },
};

async function takeBack(key: string): Promise<Outcome | undefined> {
  const part = unsent.read(key);
  if (!part) return undefined;
  const { invoice_id: number, others } = part;
  const end = (is: 'gone' | 'kept' | 'refused'): Outcome => {
    unsent.remove(key);
    givenUp.delete(key);
    return { number, is };
  };
  let { id } = part;
  if (id === undefined) {
    const found = await appliedParts.find(key);
    if (!found.success) return { number, is: 'later' };
    if (!found.made) return undefined;
    ({ id } = found.made);
  }
  if (others) {
    const loaded = await getClientPayments(new AbortController().signal);
    if (!loaded.success) return { number, is: 'later' };
    const owner = loaded.client_payments.find((payment) => payment.invoice_payments.some((one) => one.id === id));
    if (owner && !others.includes(owner.id)) return end('kept');
  }
  const answer = await deleteInvoicePayment(id);
  if (!isStillThere(answer)) return end('gone');
  const isOpen = isUnanswered(answer) || answer.signedOut || answer.authExpired;
  return isOpen ? { number, is: 'later' } : end('refused');
}
