import type { Creation, Unanswered } from '#core/api/createOnce.ts';
import { addTimersToInvoice, getInvoice, type InvoicedTimers } from '#core/services/invoices.ts';
import { type Addition, billOnce, type Made, pricesOn } from './billOnce.ts';

/** Adds time and contracts to an invoice, once. */
export async function addToInvoiceOnce(
  wanted: InvoicedTimers,
  unanswered: Unanswered<Addition>,
): Promise<Creation<Made>> {
  const invoice = await getInvoice(wanted.invoice_id);
  if (!invoice.success) return { outcome: 'refused', answer: invoice };
  const add = billOnce(({ former: _former, ...sent }: Addition) => addTimersToInvoice(sent), unanswered);
  return add({ ...wanted, former: pricesOn(invoice.timers) });
}
