/*
 * Shows one of three things in place of an invoice: a refusal, a spinner, or a failure with a
 * retry. The refusal is tested first and so wins over a failure. With neither of them the invoice
 * counts as still loading, which is also what sets `aria-busy`.
 */
import { Link, useMatch } from 'react-router';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { MaybeElsewhere } from '#ui/loading/MaybeElsewhere.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import type { InvoiceDocumentState } from './useInvoiceDocument.ts';

/** Stands in the place of an invoice that isn't there yet, or not for this person: nobody learns which numbers exist. */
export function NoInvoice({ document: { isRefused, isShared, failure, reload } }: { readonly document: State }) {
  // Matches just one segment below `/invoice`; under another route the result is null and the
  // refusal is drawn without its link home.
  const isInWindow = useMatch('/invoice/:number') !== null; // where no menu leads on
  return (
    <div className="tlm-invoice tlm-light">
      <div className="invoice-instead" aria-busy={!isRefused && failure === undefined}>
        {isRefused ? (
          <div role="alert">
            <h1 className="text-16 font-semibold">You don't have access to this invoice.</h1>
            <p className="mt-2 text-ink-2">
              Invoices are visible to admins on the owning company only. If you think you should see this, ask a company
              admin. If you got here from a link, the sender may have shared the wrong URL.
              {!isShared && <MaybeElsewhere />}
            </p>
            {isInWindow && (
              <Link to="/" className="tlm-btn btn-secondary mt-4">
                Go Home
              </Link>
            )}
          </div>
        ) : failure === undefined ? (
          <Spinner size="xl" />
        ) : (
          <FailureNotice onRetry={reload}>{failure}</FailureNotice>
        )}
      </div>
    </div>
  );
}

/**
 * Narrowed to what is read here, so it can be drawn while the document has no `content` yet.
 */
type State = Pick<InvoiceDocumentState, 'isRefused' | 'isShared' | 'failure' | 'reload'>;
