/*
 * Draws four icon buttons that lead to one invoice. The link is put on the clipboard, the detail
 * is left to the caller through `onOpen`, and the other two share `openWindow`, which differs for
 * them by its query alone.
 */
import { Download, ExternalLink, Link, PanelRightOpen } from 'lucide-react';
import { invoicePath } from '#core/lib/invoices/invoicePath.ts';
import { getWebUrl } from '#core/lib/links.ts';
import type { InvoiceNumber } from '#core/records/invoice.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { copyWithToast } from '#ui/toasts/copyWithToast.ts';

interface RowActionsProps {
  readonly number: InvoiceNumber;
  readonly onOpen: (number: InvoiceNumber) => void;
}

/** The ways to an invoice from its row. */
export function RowActions({ number, onOpen }: RowActionsProps) {
  const copyLink = () => {
    // Setting the parameter escapes the number and replaces an `id` that is there already.
    const link = new URL(getWebUrl());
    link.searchParams.set('id', number);
    void copyWithToast(link.href, 'URL copied to clipboard!');
  };
  // Each window notifies this page of what is changed there, so it has to know its opener.
  const openWindow = (query = '') => window.open(invoicePath(number) + query);
  // `openWindow` is wrapped in arrows, so that nothing a click hands over can end up as its
  // `query`.
  return (
    <span className="-my-1 flex justify-end">
      <IconButton Icon={Link} label="Copy link" subject={number} onClick={copyLink} />
      <IconButton Icon={PanelRightOpen} label="Open detail" subject={number} onClick={() => onOpen(number)} />
      <IconButton Icon={ExternalLink} label="Open in a new window" subject={number} onClick={() => openWindow()} />
      <IconButton Icon={Download} label="Download PDF" subject={number} onClick={() => openWindow('?autoDownload=1')} />
    </span>
  );
}
