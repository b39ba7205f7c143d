import { type ReactNode, useMemo } from 'react';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { InvoiceStatusBar } from '../edits/InvoiceStatusBar.tsx';
import { InvoiceToolbar } from '../edits/InvoiceToolbar.tsx';
import { InvoiceContext } from './invoiceContext.ts';
import type { InvoiceDocumentState } from './useInvoiceDocument.ts';

interface InvoiceDocumentProps {
  readonly document: InvoiceDocumentState;
  /** Stands before the status: what switches between the lines of timers and of tasks. */
  readonly modeSwitch?: ReactNode;
}

/** An invoice as it stands on paper, and as its owners write it. */
export function InvoiceDocument({ document, modeSwitch }: InvoiceDocumentProps) {
  const { content, sums } = document;
  const open = useMemo(
    () => content && sums && { ...document, content, sums, isFixed: document.isShared || content.invoice.is_locked },
    [document, content, sums],
  );
  if (!open) return <Spinner />;
  return (
    <InvoiceContext value={open}>
      {!open.isShared && <InvoiceToolbar />}
      {!open.isShared && <InvoiceStatusBar modeSwitch={modeSwitch} />}
      <h1>INVOICE</h1>
    </InvoiceContext>
  );
}
