/*
 * Shows the account's logo and, while the invoice is editable, lets a press on it choose another
 * file. The chosen file goes through the upload hook, which hands the resulting logo to store;
 * store saves it on the account and then updates the open documents, since the logo belongs to the
 * account and not to one invoice. Replacing an earlier logo also offers an undo, which runs store
 * again with the former one.
 */
import { useRef } from 'react';
import { setCompanyLogo } from '#core/services/companies.ts';
import { FileChooser } from '#ui/forms/FileChooser.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { useInvoice } from '../document/invoiceContext.ts';
import type { InvoiceContent } from '../document/loadInvoice.ts';
import { useLogoUpload } from '../useLogoUpload.ts';
import { documentsOf } from './openInvoices.ts';
import { sendOrLook } from './sendOrLook.ts';
import { toastUndoableStep } from './toastUndoableChange.ts';

/** The company's logo, or the place for one. A press on it chooses another. */
export function LogoBox() {
  const open = useInvoice();
  const { account } = open.content;
  const chooser = useRef<HTMLInputElement>(null);
  // Serves both the change and its undo. The documents are touched only after a successful answer,
  // so a failure leaves the old logo in view.
  const store = async (logo: string) => {
    // The last callback looks at the content: if the wanted logo is already there it gives an
    // empty object as the answer, otherwise undefined.
    const answer = await sendOrLook<object>(
      open,
      () => setCompanyLogo(account.id, logo),
      (now) => (now.account.logo === logo ? {} : undefined),
    );
    if (!answer.success) return answer;
    for (const document of documentsOf(open.content.invoice.id, open))
      document.change((now) => ({ ...now, account: { ...now.account, logo } }));
    return answer;
  };
  const { address, isUploading, upload } = useLogoUpload(account.logo, async (logo) => {
    const answer = await store(logo);
    // Still the earlier logo even though store has finished: account comes from the render in
    // which the upload began. A first logo has no former one, so no undo is offered for it.
    const former = account.logo;
    if (!answer.success || !former) return answer;
    // Tells whether the logo is still the one set here, so that an undo need not overwrite a later
    // choice.
    const isAsLeft = (now: InvoiceContent) => now.account.logo === logo;
    toastUndoableStep(open, 'Logo changed on all invoices.', isAsLeft, async () => {
      const undone = await store(former);
      return undone.success ? undefined : undone;
    });
    return answer;
  });

  // Without an address this is falsy, which shows the invitation in the button below and gives
  // null on a fixed invoice.
  const picture = address && <img src={address} alt="Logo" className="max-h-18 max-w-50 object-contain" />;
  if (open.isFixed) return picture || null;
  return (
    <div className={`relative ${address ? '' : 'no-print'}`}>
      <button
        type="button"
        className="flex min-h-10 items-center justify-end rounded-control hover:outline hover:outline-field"
        aria-label={address ? 'Change the logo' : undefined}
        aria-busy={isUploading}
        onClick={() => chooser.current!.click()}
      >
        {picture || (
          <span className="rounded-control border border-dashed border-field px-4 py-5 text-12 text-ink-3">
            ADD YOUR LOGO HERE
          </span>
        )}
      </button>
      {isUploading && (
        <span className="no-print absolute inset-0 flex items-center justify-center bg-surface/60">
          <Spinner />
        </span>
      )}
      <FileChooser ref={chooser} label="Logo" accept="image/*" onChoose={([file]) => void upload(file)} />
    </div>
  );
}
