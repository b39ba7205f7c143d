import { hasFields } from '#core/lib/hasFields.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { syncInvoiceTotal } from '#core/services/invoices.ts';
import type { OpenInvoice } from '../document/invoiceContext.ts';
import { loadInvoice } from '../document/loadInvoice.ts';
import { sendInTurn } from './changeInvoice.ts';
import { sendOrLook } from './sendOrLook.ts';

/** Sets the total of an invoice, whatever is locked there. Resolves to a failure, else to nothing. */
export function syncTotal(invoice: OpenInvoice, total: number): Promise<ServiceFailure | undefined> {
  return sendInTurn(invoice, {}, async () => {
    const answer = await sendOrLook(
      invoice,
      () => syncInvoiceTotal(invoice.content.invoice.id, total),
      (now) => (hasFields(now.invoice, { total }) ? {} : undefined),
    );
    if (!answer.success) return answer;
    const newest = await loadInvoice(invoice.source, invoice.mode); // its fee follows the total
    return { success: true, invoices: newest.success ? newest.invoice : { total } };
  });
}
