import { isStillThere } from '#core/api/isStillThere.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { listed } from '#core/lib/listed.ts';
import type { ClientPayment } from '#core/records/invoice.ts';
import { deleteClientPayment, getClientPayments } from '#core/services/clientPayments.ts';
import { getInvoice } from '#core/services/invoices.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { paidInvoices } from './listPayments.ts';

/** Deletes a client's payment with its parts, once the person knows what that costs. Resolves to whether it is gone. */
export async function removePayment(payment: ClientPayment): Promise<boolean> {
  const isMeant = await confirmed({
    title: 'Delete Payment',
    message: 'Are you sure you want to delete this payment? This will also remove all applied invoice payments.',
    warning: warnOfPaid(payment),
  });
  if (!isMeant) return false;
  const answer = await deleteClientPayment(payment.id);
  if (isStillThere(answer) && !(isUnanswered(answer) && (await isGone(payment)))) {
    toastFailure(answer, 'Server error!');
    return false;
  }
  toastSuccess('Payment is deleted successfully!');
  return true;
}

/** Names the invoices that nobody would miss the money on. */
async function warnOfPaid(payment: ClientPayment): Promise<string | undefined> {
  const answers = await Promise.all(paidInvoices(payment).map((number) => getInvoice(number)));
  if (answers.some((answer) => !answer.success)) return 'Its invoices keep their status, also those that are “Paid”.';
  const paid = answers.flatMap((answer) =>
    answer.success && answer.invoice.status === 'paid' ? `#${answer.invoice.invoice_id}` : [],
  );
  if (paid.length === 0) return undefined;
  return `${paid.length > 1 ? 'Invoices' : 'Invoice'} ${listed(paid)} would stay “Paid”.`;
}

/** The server may have done it, and only its answer be lost. */
async function isGone({ id }: ClientPayment): Promise<boolean> {
  const loaded = await getClientPayments(new AbortController().signal);
  return loaded.success && !loaded.client_payments.some((payment) => payment.id === id);
}
