import './invoice.css';
import { type ReactNode, useMemo, useRef } from 'react';
import { readInstant } from '#core/lib/time.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { ClientBlock } from '../edits/ClientBlock.tsx';
import { InvoiceStatusBar } from '../edits/InvoiceStatusBar.tsx';
import { InvoiceToolbar } from '../edits/InvoiceToolbar.tsx';
import { InvoiceContext, SteadyInvoiceContext } from './invoiceContext.ts';
import { InvoiceHead } from './InvoiceHead.tsx';
import { InvoiceLines } from './InvoiceLines.tsx';
import { InvoiceTotals } from './InvoiceTotals.tsx';
import { NoInvoice } from './NoInvoice.tsx';
import { PaymentHistory } from './PaymentHistory.tsx';
import { UnpaidInvoices } from './UnpaidInvoices.tsx';
import type { InvoiceDocumentState } from './useInvoiceDocument.ts';
import { useReloadOnReturn } from './useReloadOnReturn.ts';

interface InvoiceDocumentProps {
  readonly document: InvoiceDocumentState;
  /** Stands before the status: what switches between the lines of timers and of tasks. */
  readonly modeSwitch?: ReactNode;
}

/** An invoice as it stands on paper, and as its owners write it. */
export function InvoiceDocument({ document, modeSwitch }: InvoiceDocumentProps) {
  const { content, sums, source, mode, isShared, reload, failure } = document;
  const paper = useRef<HTMLDivElement>(null);
  useReloadOnReturn(paper, reload);

  const id = content?.invoice.id;
  // A client can never edit; an owner can until the invoice is locked. The parts below ask for
  // this one flag instead of both reasons.
  const isFixed = isShared || Boolean(content?.invoice.is_locked);
  // Made anew at each render, so whoever reads it through the context is drawn each time.
  const open = content && sums && { ...document, content, sums, isFixed, paper };
  // Gives the lines a way to the current invoice that doesn't change itself. They have to call it
  // when something happens, as reading it while drawing would not draw them again later.
  const latest = useSteadyCallback(() => open);
  const ownZone = useSelect('companySettings', ({ timezone }) => timezone);
  // The zone of the company that bills comes first, since a client who opens a shared invoice may
  // have no company settings.
  const zone = content?.account.timezone ?? ownZone ?? '';
  // Whatever is added here has to be stable between renders: a new object or function each time
  // would draw every line with each keystroke.
  const steady = useMemo(
    () => id && { id, source, mode, zone, isShared, isFixed, latest },
    [id, source, mode, zone, isShared, isFixed, latest],
  );
  // Has to stay below all hooks, since React needs them called in the same order whether or not
  // the invoice is loaded.
  if (!content || !open || !steady) return <NoInvoice document={document} />;

  const { account, invoice, unpaid } = content;
  // Undefined if there is no such time, and then the notice is left out.
  const changedElsewhere = readInstant(invoice.quickbooks_modified_at)?.toDate().toLocaleDateString();
  return (
    <InvoiceContext value={open}>
      <SteadyInvoiceContext value={steady}>
        <div ref={paper} className={`tlm-invoice tlm-light ${isShared ? '' : 'is-own'}`}>
          {!isShared && (
            <>
              <InvoiceToolbar />
              <InvoiceStatusBar modeSwitch={modeSwitch} />
              <div className="invoice-besides no-print">
                {failure !== undefined && <FailureNotice onRetry={reload}>{failure}</FailureNotice>}
                {changedElsewhere && <p className="text-ink-3">Modified in QuickBooks on {changedElsewhere}</p>}
                <ClientBlock />
                <UnpaidInvoices invoices={unpaid} />
              </div>
            </>
          )}
          <article className="invoice-sheet">
            <InvoiceHead />
            <InvoiceLines />
            <InvoiceTotals />
            <PaymentHistory />
            <footer className="invoice-foot break-inside-avoid">
              {account.payment_method && <p>Payable by {account.payment_method}</p>}
              {account.invoice_email && <p>{account.invoice_email}</p>}
            </footer>
          </article>
        </div>
      </SteadyInvoiceContext>
    </InvoiceContext>
  );
}
