import type { Creation, Unanswered } from '#core/api/createOnce.ts';
import { addTimersToInvoice, getInvoice, type InvoicedTimers } from '#core/services/invoices.ts';
import { type Addition, billOnce, type Made, pricesOn } from './billOnce.ts';

/** Gives what adds time and contracts to an invoice, once. */
export function addToInvoiceOnce(unanswered: Unanswered<Addition>) {
  const add = billOnce(({ former: _former, ...sent }: Addition) => addTimersToInvoice(sent), unanswered);
  return async (wanted: InvoicedTimers): Promise<Creation<Made>> => {
    const hasTime = [wanted.timers, ...wanted.contract_groups.map((group) => group.timer_ids)].flat().length > 0;
    if (hasTime) return add(wanted); // which tells by itself whether all of it is there
    const invoice = await getInvoice(wanted.invoice_id);
    if (!invoice.success) return { outcome: 'refused', answer: invoice };
    return add({ ...wanted, former: pricesOn(invoice.timers) });
  };
}
