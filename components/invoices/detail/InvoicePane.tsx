import { memo, useEffect } from 'react';
import { nameWindow } from '#core/navigation/nameWindow.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { InvoiceDocument } from '../document/InvoiceDocument.tsx';
import { invoiceTitle } from '../document/invoiceTitle.ts';
import type { InvoiceDocumentState } from '../document/useInvoiceDocument.ts';
import type { NewRow } from '../document/useNewRows.ts';
import { ModeSwitch } from './ModeSwitch.tsx';

interface InvoicePaneProps {
  readonly document: InvoiceDocumentState;
}

/**
 * The document of an invoice, white in both themes. While it is open, the window has its name. What is said in the chat
 * beside it draws nothing of it again.
 */
export const InvoicePane = memo(function InvoicePane({ document }: InvoicePaneProps) {
  const { content, isShared, newRows, setNewRows } = document;
  const isBilled = ({ item }: NewRow) => item !== undefined; // it stays on the invoice
  useUnsavedChangesGuard(!newRows.every(isBilled), undefined, false, () => setNewRows((rows) => rows.filter(isBilled)));
  const name = content ? invoiceTitle(content) : '';
  useEffect(() => {
    nameWindow({ open: name });
    return () => nameWindow({ open: '' });
  }, [name]);
  return (
    <section
      aria-label="Invoice"
      className="tlm-light tlm-scrollbar h-full overflow-auto bg-surface print:h-auto print:overflow-visible"
    >
      <div className="mx-auto max-w-[804px] print:max-w-none">
        <InvoiceDocument document={document} modeSwitch={!isShared && <ModeSwitch document={document} />} />
      </div>
    </section>
  );
});
