import { hasFields } from '#core/lib/hasFields.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { lockInvoice } from '#core/services/invoices.ts';
import type { OpenInvoice } from '../document/invoiceContext.ts';
import { saveTotal, sendInTurn } from './changeInvoice.ts';
import { sendOrLook } from './sendOrLook.ts';

/** Keeps everybody from changing an invoice, or lets them again. Its total stays as it is in view. */
export async function setLock(invoice: OpenInvoice, is_locked: boolean): Promise<ServiceFailure | undefined> {
  const failure = is_locked ? await saveTotal(invoice) : undefined;
  if (failure) return failure;
  return sendInTurn(invoice, { is_locked }, async () => {
    const answer = await sendOrLook<object>(
      invoice,
      () => lockInvoice(invoice.content.invoice.id, is_locked),
      (now) => (hasFields(now.invoice, { is_locked }) ? {} : undefined),
    );
    return answer.success ? { success: true } : answer;
  });
}
