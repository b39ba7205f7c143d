import { isRefused } from '#core/api/isRefused.ts';
import { isStillThere } from '#core/api/isStillThere.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { ClientPayment, InvoiceNumber } from '#core/records/invoice.ts';
import { getClientPayments } from '#core/services/clientPayments.ts';
import { getMyCompanies } from '#core/services/companies.ts';
import { deleteInvoicePayment } from '#core/services/invoicePayments.ts';
import { appliedParts } from './appliedParts.ts';
import { lookFor } from './lookFor.ts';

/** What became of a part that was to be taken back. */
export interface Outcome {
  readonly number: InvoiceNumber;
  /** "later": the server can't be reached. "elsewhere": it works in another company. "kept": a save had arrived after all. */
  readonly is: 'gone' | 'later' | 'elsewhere' | 'kept' | 'refused';
}

/** What a page sent right before it ended may still arrive: it is looked for again after so many milliseconds each. */
const PAUSES_MS = [0, 1000, 2000, 4000, 8000];

/** Deletes one of `appliedParts` from its invoice, unless a payment has it. Resolves to nothing where it never arrived. */
export async function deletePart(key: string): Promise<Outcome | undefined> {
  const part = appliedParts.read(key);
  if (!part) return undefined;
  const { invoice_id: number, company, others, isSaving } = part;
  // In another company, which may have been chosen in another browser, it would look as if it was gone.
  const companies = await getMyCompanies();
  if (!companies.success) return { number, is: 'later' };
  if (company && !sameId(companies.current_company_id, company)) return { number, is: 'elsewhere' };
  const end = (is: 'gone' | 'kept' | 'refused'): Outcome => {
    appliedParts.forget([key]);
    return { number, is };
  };
  let { id } = part;
  if (id === undefined) {
    const found = await appliedParts.find(key, PAUSES_MS);
    if (!found.success) return { number, is: 'later' };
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
    if (!owner.success) return { number, is: 'later' };
    if (owner.made) return end('kept');
  }
  const answer = await deleteInvoicePayment(id);
  if (!isStillThere(answer)) return end('gone');
  return isRefused(answer) ? end('refused') : { number, is: 'later' };
}
