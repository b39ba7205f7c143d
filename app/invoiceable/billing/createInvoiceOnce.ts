import type { Creation, Unanswered } from '#core/api/createOnce.ts';
import type { InvoiceNumber } from '#core/records/invoice.ts';
import { createInvoice, getInvoice, getNextInvoiceId, type NewInvoice } from '#core/services/invoices.ts';
import { billOnce, holds, type Made } from './billOnce.ts';

/** Makes an invoice under the next free number. Where another window takes that meanwhile, it gets the one after it. */
export async function createInvoiceOnce(
  wanted: Omit<NewInvoice, 'invoice_id'>,
  unanswered: Unanswered<NewInvoice>,
): Promise<Creation<Made>> {
  const create = billOnce(createInvoice, unanswered);

  async function createAs(invoice_id: InvoiceNumber): Promise<Creation<Made>> {
    const sent = { ...wanted, invoice_id };
    const creation = await create(sent);
    if (creation.outcome !== 'refused') return creation;
    const holder = await getInvoice(invoice_id);
    if (!holder.success) return creation; // the number is free, so something else is wrong
    if (holds(holder.timers, sent)) return { outcome: 'done', answer: { success: true, billed: sent } };
    return createAsNext(invoice_id, creation);
  }

  async function createAsNext(taken?: InvoiceNumber, refusal?: Creation<Made>): Promise<Creation<Made>> {
    const next = await getNextInvoiceId();
    if (!next.success) return { outcome: 'refused', answer: { ...next, message: 'Failed to get new invoice number.' } };
    return refusal && next.invoice_id === taken ? refusal : createAs(next.invoice_id);
  }

  const before = unanswered.now();
  return before ? createAs(before.invoice_id) : createAsNext();
}
