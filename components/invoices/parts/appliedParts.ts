import { isStillThere } from '#core/api/isStillThere.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { parseRecord } from '#core/lib/parseRecord.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Company } from '#core/records/company.ts';
import type { ClientPayment, Invoice, InvoiceNumber, InvoicePayment } from '#core/records/invoice.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { getClientPayments } from '#core/services/clientPayments.ts';
import { getMyCompanies } from '#core/services/companies.ts';
import { deleteInvoicePayment, type NewInvoicePayment } from '#core/services/invoicePayments.ts';
import { getInvoice } from '#core/services/invoices.ts';
import { readSession } from '#core/session/session.ts';
import { partsAt } from '#core/session/unsentKinds.ts';
import { unsentRecords } from '#core/session/unsentRecords.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { addPaymentOnce, findTried, type SentPayment } from '../dialogs/addPaymentOnce.ts';
import { reloadOpen } from '../edits/openInvoices.ts';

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
/** What a page sent right before it ended may still arrive: it is looked for again after so many milliseconds each. */
const PAUSES_MS = [0, 1000, 2000, 4000, 8000];
/** Being taken back in this window. */
const underWay = new Set<string>();
/** Those of this window that no dialog is going to save any more. */
const givenUp = new Set<string>();

/** What became of a part that was to be taken back. */
export interface Outcome {
  readonly key: string;
  readonly number: InvoiceNumber;
  /** "later": the server can't be reached. "elsewhere": it works in another company. "kept": a save had arrived after all. */
  readonly is: 'gone' | 'later' | 'elsewhere' | 'kept' | 'refused';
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
    const company = readSession()?.companyUser?.company_id;
    if (!unsent.has(key)) unsent.keep(key, { invoice_id, company }, `For invoice ${invoice_id}`);
    const creation = await addPaymentOnce(invoice, payment, unsent.sent(key), onKnown, (made) => {
      appliedParts.keep(key, made);
      onArrived(made);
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

interface Found<Made> {
  readonly success: true;
  readonly made: Made | undefined;
}

/** Looks for something until it is found. */
async function lookFor<Made>(
  pauses: readonly number[],
  look: () => Promise<ServiceFailure | Found<Made>>,
): Promise<ServiceFailure | Found<Made>> {
  for (const pause of pauses) {
    if (pause > 0) await new Promise((resolve) => setTimeout(resolve, pause));
    const found = await look();
    if (!found.success || found.made) return found;
  }
  return { success: true, made: undefined };
}

/** Whether a payment may be what the person has applied since, in another dialog. */
function isOfOther(key: string, { id, invoice_id }: InvoicePayment): boolean {
  const keys = [...unsentTexts.now().keys()].flatMap((place) => partsAt('appliedPart', place) ?? []);
  return keys.some((other) => {
    const part = other === key ? undefined : unsent.read(other);
    return part?.invoice_id === invoice_id && (part.id ?? id) === id;
  });
}

async function takeBack(key: string): Promise<Outcome | undefined> {
  if (underWay.has(key)) return undefined;
  underWay.add(key);
  const outcome = await deletePart(key).finally(() => underWay.delete(key));
  if (outcome && isWaiting(outcome)) givenUp.add(key);
  else givenUp.delete(key);
  if (outcome && !isWaiting(outcome)) reloadOpen(outcome.number);
  return outcome;
}

/** Whether it is tried again when the page starts, or reaches the server, the next time. */
export const isWaiting = ({ is }: Outcome): boolean => is === 'later' || is === 'elsewhere';

async function deletePart(key: string): Promise<Outcome | undefined> {
  const part = unsent.read(key);
  if (!part) return undefined;
  const { invoice_id: number, company, others, isSaving } = part;
  // In another company, which may have been chosen in another browser, it would look as if it was gone.
  const companies = await getMyCompanies();
  if (!companies.success) return { key, number, is: 'later' };
  if (company && !sameId(companies.current_company_id, company)) return { key, number, is: 'elsewhere' };
  const end = (is: 'gone' | 'kept' | 'refused'): Outcome => {
    unsent.remove(key);
    return { key, number, is };
  };
  let { id } = part;
  if (id === undefined) {
    const found = await appliedParts.find(key, PAUSES_MS);
    if (!found.success) return { key, number, is: 'later' };
    if (!found.made) return undefined;
    ({ id } = found.made);
  }
  if (others) {
    const owner = await lookFor<ClientPayment>(isSaving ? PAUSES_MS : [0], async () => {
      const loaded = await getClientPayments(new AbortController().signal);
      if (!loaded.success) return loaded;
      const isOwner = (payment: ClientPayment) => payment.invoice_payments.some((one) => one.id === id);
      return { success: true, made: loaded.client_payments.find((one) => !others.includes(one.id) && isOwner(one)) };
    });
    if (!owner.success) return { key, number, is: 'later' };
    if (owner.made) return end('kept');
  }
  const answer = await deleteInvoicePayment(id);
  if (!isStillThere(answer)) return end('gone');
  const isOpen = isUnanswered(answer) || answer.signedOut || answer.authExpired;
  return isOpen ? { key, number, is: 'later' } : end('refused');
}
