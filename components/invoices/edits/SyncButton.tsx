/*
 * Sends the open invoice to QuickBooks and publishes the id that comes back, which turns the
 * button from "Sync" to "Re-sync". While `isSyncing` holds, a spinner covers the icon and further
 * clicks do nothing.
 */
import { RefreshCw } from 'lucide-react';
import { useState } from 'react';
import { syncInvoiceToQuickBooks } from '#core/services/quickBooks.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { useInvoice } from '../document/invoiceContext.ts';
import { sendOrLook } from './sendOrLook.ts';

/** Takes an invoice into the company's books, or brings it up to date there. */
export function SyncButton() {
  const open = useInvoice();
  const { invoice_id, quickbooks_invoice_id: known } = open.content.invoice;
  const [isSyncing, setIsSyncing] = useState(false);
  const label = known ? 'Re-sync to QuickBooks' : 'Sync to QuickBooks';

  const sync = async () => {
    setIsSyncing(true);
    // The last function looks for proof in the invoice as it is by now. An id that has newly
    // appeared shows that a first sync got through; where one was known before, its presence
    // proves nothing, so the failure stands.
    const answer = await sendOrLook(
      open,
      () => syncInvoiceToQuickBooks(invoice_id, open.mode),
      // A second one can't be told from the first.
      ({ invoice }) => (!known && invoice.quickbooks_invoice_id ? invoice : undefined),
    );
    // Comes before the check of the answer, so that the button can be used again after a failure
    // too.
    setIsSyncing(false);
    if (!answer.success) return toastFailure(answer, 'Sync failed');
    toastSuccess(known ? 'Invoice re-synced to QuickBooks' : 'Invoice synced to QuickBooks');
    // An answer without an id keeps the known one.
    open.publish({ quickbooks_invoice_id: answer.quickbooks_invoice_id ?? known, quickbooks_modified_at: null });
  };

  // One button all the time: it keeps the focus.
  return (
    <span className="relative inline-flex">
      <IconButton
        size="md"
        Icon={RefreshCw}
        label={label}
        className={`${known ? 'text-success-ink' : ''} ${isSyncing ? '*:invisible' : ''}`}
        aria-busy={isSyncing}
        aria-disabled={isSyncing}
        onClick={() => void (isSyncing || sync())}
      />
      {isSyncing && (
        <span className="pointer-events-none absolute inset-0 grid place-items-center">
          <Spinner />
        </span>
      )}
    </span>
  );
}
