import type { Invoice } from '#core/records/invoice.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastUndoable } from '#ui/toasts/toasts.ts';
import type { OpenInvoice } from '../document/invoiceContext.ts';
import { loadInvoice } from '../document/loadInvoice.ts';
import { hasFields } from './changeLine.ts';
import { latestOf } from './openInvoices.ts';

/**
 * Tells of a change, and offers to take it back, where nobody has changed the same since. `restore` resolves to a failure,
 * else to nothing.
 */
export function toastUndoableChange(
  invoice: OpenInvoice,
  message: string,
  changed: Partial<Invoice>,
  restore: (invoice: OpenInvoice) => Promise<ServiceFailure | undefined>,
): void {
  toastUndoable(message, async () => {
    const now = latestOf(invoice);
    const newest = await loadInvoice(now.source, now.mode);
    if (newest.success && !hasFields(newest.invoice, changed)) return toastError('The invoice has been changed since.');
    const failure = newest.success ? await restore(now) : newest;
    if (failure) toastFailure(failure, "That couldn't be undone. Try again.");
  });
}
