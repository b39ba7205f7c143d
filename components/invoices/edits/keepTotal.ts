import { toastFailure } from '#ui/toasts/toastFailure.ts';
import type { OpenInvoice } from '../document/invoiceContext.ts';
import { saveTotal } from './changeInvoice.ts';

/** Saves what the lines of an invoice come to, and tells where that fails. */
export async function keepTotal(invoice: OpenInvoice): Promise<void> {
  const failure = await saveTotal(invoice);
  if (failure && failure.status !== 404) toastFailure(failure, "Couldn't save the invoice's total.");
}
