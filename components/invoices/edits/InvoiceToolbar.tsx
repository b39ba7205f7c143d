/*
 * Offers the actions on a whole invoice: print, send, take a payment, copy the link, sync, delete
 * and lock. Printing and sending are handed to the delivery hook; paying, deleting and locking
 * each wait for the server and report a failure in a toast, and only a success leads on to the
 * next step. The list outside the document learns of a lock through updateItem and of a deletion
 * through onDeleteItem.
 */
import { Link, Lock, LockOpen, Printer, Send, Trash2, Wallet } from 'lucide-react';
import { useState } from 'react';
import { getWebUrl } from '#core/lib/links.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { copyWithToast } from '#ui/toasts/copyWithToast.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { useInvoiceDelivery } from '../delivery/useInvoiceDelivery.ts';
import { ApplyPaymentModal } from '../dialogs/ApplyPaymentModal.tsx';
import { useInvoice } from '../document/invoiceContext.ts';
import { saveTotal } from './changeInvoice.ts';
import { removeInvoice } from './removeInvoice.ts';
import { setLock } from './setLock.ts';
import { SyncButton } from './SyncButton.tsx';
import { unsavedTotal } from './unsavedTotal.ts';

/** What can be done with an invoice as a whole. */
export function InvoiceToolbar() {
  const open = useInvoice();
  const { invoice } = open.content;
  const { updateItem } = useAppContext();
  const { print, openSend } = useInvoiceDelivery(open);
  const [isPaying, setIsPaying] = useState(false);

  // Saves the total first if it differs from what is stored, and opens the dialog only when that
  // succeeded. With nothing unsaved the condition is false at once, no request is made and the
  // dialog opens directly.
  const pay = async () => {
    // The payment may close the invoice, which no longer follows its lines then.
    const failure = unsavedTotal(invoice, open.sums) && (await saveTotal(open));
    if (failure) toastFailure(failure, "Couldn't save the invoice's total.");
    else setIsPaying(true);
  };
  // Nothing is sent unless the question is confirmed. The message names the invoice by invoice_id,
  // the number people see, whereas the caller is told the record's own id. That call comes last,
  // after the removal has succeeded, and is skipped where nobody listens.
  const remove = async () => {
    const message = `Are you sure you want to delete invoice ${invoice.invoice_id}?`;
    if (!(await confirmed({ title: 'Delete invoice?', message }))) return;
    const failure = await removeInvoice(open);
    if (failure) return toastFailure(failure, 'Failed to delete invoice.');
    toastSuccess('Delete invoice successfully.');
    open.onDeleteItem?.(invoice.id);
  };
  const toggleLock = async () => {
    // The wanted state is fixed before the request, so the call, the failure text and the updated
    // list item all speak of the same one: an unlocked invoice gives true and, on failure,
    // "Couldn't lock".
    const is_locked = !invoice.is_locked;
    const failure = await setLock(open, is_locked);
    if (failure) toastFailure(failure, `Couldn't ${is_locked ? 'lock' : 'unlock'} the invoice. Try again.`);
    else updateItem('invoices', { ...invoice, is_locked });
  };

  return (
    <div className="no-print flex h-11 items-center gap-0.5 px-3">
      <IconButton size="md" Icon={Printer} label="Print" onClick={print} />
      <IconButton size="md" Icon={Send} label="Send" onClick={openSend} />
      <IconButton size="md" Icon={Wallet} label="Payment" onClick={() => void pay()} />
      <IconButton
        size="md"
        Icon={Link}
        label="Copy link"
        onClick={() => void copyWithToast(getWebUrl(), 'URL copied to clipboard!')}
      />
      <SyncButton />
      <IconButton size="md" Icon={Trash2} label="Delete" onClick={() => void remove()} />
      <IconButton
        size="md"
        Icon={invoice.is_locked ? Lock : LockOpen}
        label={invoice.is_locked ? 'Unlock' : 'Lock'}
        onClick={() => void toggleLock()}
      />
      <ApplyPaymentModal
        isOpen={isPaying}
        onClose={() => setIsPaying(false)}
        invoice={invoice}
        amount={open.sums.amount}
        onUpdateItem={open.publish}
      />
    </div>
  );
}
