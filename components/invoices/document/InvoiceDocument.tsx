import { type ReactNode, useMemo, useRef } from 'react';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { InvoiceStatusBar } from '../edits/InvoiceStatusBar.tsx';
import { InvoiceToolbar } from '../edits/InvoiceToolbar.tsx';
import { InvoiceContext, SteadyInvoiceContext } from './invoiceContext.ts';
import type { InvoiceDocumentState } from './useInvoiceDocument.ts';

interface InvoiceDocumentProps {
  readonly document: InvoiceDocumentState;
  /** Stands before the status: what switches between the lines of timers and of tasks. */
  readonly modeSwitch?: ReactNode;
}

/** An invoice as it stands on paper, and as its owners write it. */
export function InvoiceDocument({ document, modeSwitch }: InvoiceDocumentProps) {
  const { content, sums, source, mode, isShared, change, noteEdit, reload } = document;
  const paper = useRef<HTMLDivElement>(null);
  const id = content?.invoice.id;
  const isFixed = isShared || Boolean(content?.invoice.is_locked);
  const open = useMemo(
    () => content && sums && { ...document, content, sums, isFixed, paper },
    [document, content, sums, isFixed],
  );
  const steady = useMemo(
    () => id && { id, source, mode, isShared, isFixed, change, noteEdit, reload },
    [id, source, mode, isShared, isFixed, change, noteEdit, reload],
  );
  if (!open || !steady) return <Spinner />;
  return (
    <InvoiceContext value={open}>
      <SteadyInvoiceContext value={steady}>
        <div ref={paper} className="tlm-invoice tlm-light">
          {!isShared && <InvoiceToolbar />}
          {!isShared && <InvoiceStatusBar modeSwitch={modeSwitch} />}
          <h1>INVOICE</h1>
        </div>
      </SteadyInvoiceContext>
    </InvoiceContext>
  );
}
