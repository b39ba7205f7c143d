import { explained } from '#core/api/explained.ts';
import { ownChoice } from '#core/api/ownChoice.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import type { Invoice, InvoicePayment } from '#core/records/invoice.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { updateInvoicePayment } from '#core/services/invoicePayments.ts';
import { getInvoice } from '#core/services/invoices.ts';

type Corrected =
  | { readonly success: true; readonly part: InvoicePayment }
  /** `newest` is the part as somebody else has left it; null where it is gone. */
  | (ServiceFailure & { readonly newest?: InvoicePayment | null });

/**
 * Changes what an invoice got of a client's payment, unless somebody else has changed that since it was loaded. `isIntended`
 * gets the invoice as it is by now.
 */
export async function correctPart(
  part: InvoicePayment,
  amount: number,
  isIntended: (invoice: Invoice) => Promise<boolean>,
): Promise<Corrected> {
  const loaded = await getInvoice(part.invoice_id, false, new AbortController().signal); // not an older answer
  if (!loaded.success) return explained(loaded);
  const newest = loaded.invoice.payments.find(({ id }) => id === part.id);
  if (!newest) return { ...ownRefusal('Somebody has deleted this payment meanwhile.'), newest: null };
  if (newest.amount === amount) return { success: true, part: newest }; // also by a try whose answer was lost
  if (newest.amount !== part.amount) {
    return { ...ownRefusal('Somebody has changed this payment meanwhile. Check what is still free.'), newest };
  }
  if (!(await isIntended(loaded.invoice))) return ownChoice;
  const { id, type, check_no, check_date, fee, note } = newest;
  const answer = await updateInvoicePayment({ id, type, check_no, check_date, fee, note, amount });
  return answer.success ? { success: true, part: answer.invoice_payments } : explained(answer);
}
