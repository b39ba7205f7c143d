import { isStillThere } from '#core/api/isStillThere.ts';
import type { ClientPayment, Invoice, InvoicePayment } from '#core/records/invoice.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { getAppliedInvoicePayments, getClientPayments } from '#core/services/clientPayments.ts';
import { getInvoice } from '#core/services/invoices.ts';

interface Newest {
  readonly success: true;
  /** All payments of clients. */
  readonly payments: readonly ClientPayment[];
  /** Those that were applied here and are still there come first, as in the dialog. */
  readonly parts: readonly InvoicePayment[];
}

/** What the server has by now of a client's payment, and of the parts that were applied since it was last saved. */
export async function loadReceipt(
  id: ClientPayment['id'] | undefined,
  unsaved: readonly InvoicePayment[],
): Promise<Newest | ServiceFailure> {
  const { signal } = new AbortController(); // not an older answer
  const numbers = [...new Set(unsaved.map((part) => part.invoice_id))];
  const [all, saved, ...invoices] = await Promise.all([
    getClientPayments(signal),
    id === undefined ? undefined : getAppliedInvoicePayments(id, signal),
    ...numbers.map((number) => getInvoice(number, false, signal)),
  ]);
  if (!all.success) return all;
  if (saved && isStillThere(saved)) return saved;
  const received: Invoice['payments'][number][] = [];
  for (const answer of invoices) {
    if (answer.success) received.push(...answer.invoice.payments.map((part) => ({ ...part, invoice: answer.invoice })));
    else if (isStillThere(answer)) return answer;
  }
  const parts = unsaved.flatMap((part) => received.find((one) => one.id === part.id) ?? []);
  const others = (saved?.success ? saved.invoice_payments : []).filter(
    (part) => !parts.some((one) => one.id === part.id),
  );
  return { success: true, payments: all.client_payments, parts: [...parts, ...others] };
}
