import { useEffect } from 'react';
import { invoiceDisplayName } from '#core/lib/names.ts';
import { nameWindow } from '#core/navigation/nameWindow.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { InvoiceDocument } from '../document/InvoiceDocument.tsx';
import type { InvoiceDocumentState } from '../document/useInvoiceDocument.ts';
import { ModeSwitch } from './ModeSwitch.tsx';

/** The document of an invoice, white in both themes. While it is open, the window has its name. */
export function InvoicePane({ document }: { readonly document: InvoiceDocumentState }) {
  const { content, isShared, newRows } = document;
  useUnsavedChangesGuard(newRows.length > 0);
  const timers = content?.lines.filter(({ task_invoice }) => task_invoice === undefined || task_invoice === null);
  const name = content ? invoiceDisplayName(content.invoice, timers) : '';
  useEffect(() => {
    nameWindow({ open: name });
    return () => nameWindow({ open: '' });
  }, [name]);
  return (
    <section aria-label="Invoice" className="tlm-light tlm-scrollbar h-full overflow-auto bg-surface">
      <InvoiceDocument document={document} modeSwitch={!isShared && <ModeSwitch document={document} />} />
    </section>
  );
}
