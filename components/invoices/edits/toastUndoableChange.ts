import { hasFields } from '#core/lib/hasFields.ts';
import type { Invoice } from '#core/records/invoice.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastUndoable } from '#ui/toasts/toasts.ts';
import type { EditableInvoice, OpenInvoice } from '../document/invoiceContext.ts';
import { type InvoiceContent, loadInvoice } from '../document/loadInvoice.ts';
import { showNewest } from './changeInvoice.ts';
import { latestOf } from './openInvoices.ts';

type Undone = Promise<ServiceFailure | undefined>;

/** Tells of a change of an invoice's record, and offers to take it back. `restore` resolves to a failure, else to nothing. */
export function toastUndoableChange<Begun extends EditableInvoice>(
  invoice: Begun,
  message: string,
  changed: Partial<Invoice>,
  restore: (invoice: Begun | OpenInvoice) => Undone,
): void {
  const isAsLeft = (now: InvoiceContent) => hasFields(now.invoice, changed);
  const onChangedSince = (now: InvoiceContent) => showNewest(latestOf(invoice), now);
  toastUndoableStep(invoice, message, isAsLeft, () => restore(latestOf(invoice)), onChangedSince);
}

/** The same for any part of an invoice. Nothing is taken back that somebody has changed since. */
export function toastUndoableStep(
  { source, mode }: Pick<OpenInvoice, 'source' | 'mode'>,
  message: string,
  isAsLeft: (now: InvoiceContent) => boolean,
  restore: () => Undone,
  onChangedSince?: (now: InvoiceContent) => void,
): void {
  toastUndoable(message, async () => {
    const newest = await loadInvoice(source, mode);
    if (newest.success && !isAsLeft(newest)) {
      onChangedSince?.(newest);
      return toastError('The invoice has been changed since.');
    }
    const failure = newest.success ? await restore() : newest;
    if (failure) toastFailure(failure, "That couldn't be undone. Try again.");
  });
}
