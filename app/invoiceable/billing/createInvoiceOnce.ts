import type { Creation, Unanswered } from '#core/api/createOnce.ts';
import { createInvoice, getNextInvoiceId, type NewInvoice } from '#core/services/invoices.ts';
import { billOnce, type Made } from './billOnce.ts';

/** How often others may take the next number first. */
const MOST_NUMBERS = 5;

/** Makes an invoice under the next free number. Where another window takes that meanwhile, it gets the one after it. */
export async function createInvoiceOnce(
  wanted: Omit<NewInvoice, 'invoice_id'>,
  unanswered: Unanswered<NewInvoice>,
): Promise<Creation<Made>> {
  const create = billOnce(createInvoice, unanswered);
  let number = unanswered.now()?.invoice_id;
  let creation = number && (await create({ ...wanted, invoice_id: number }));
  for (let tries = 0; !creation || creation.outcome === 'refused'; tries++) {
    const next = await getNextInvoiceId();
    if (!next.success) {
      return { outcome: 'refused', answer: { ...next, message: 'Failed to get new invoice number.' } };
    }
    // The number was free, so something else is wrong.
    if (creation && (next.invoice_id === number || tries === MOST_NUMBERS)) return creation;
    number = next.invoice_id;
    creation = await create({ ...wanted, invoice_id: number });
  }
  return creation;
}
