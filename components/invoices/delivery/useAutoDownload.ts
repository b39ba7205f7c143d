import { useEffect, useEffectEvent, useRef } from 'react';
import { replaceQuery } from '#core/navigation/replaceQuery.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { invoiceTitle } from '../document/invoiceTitle.ts';
import type { InvoiceDocumentState } from '../document/useInvoiceDocument.ts';
import { downloadInvoicePdf } from './downloadInvoicePdf.ts';
import { waitForImages } from './waitForImages.ts';

const KEY = 'autoDownload';

/**
 * Downloads the PDF of an invoice whose window was opened for that, by `?autoDownload=1`, and closes the window. The
 * address forgets it at once: a window that is loaded anew downloads nothing.
 */
export function useAutoDownload(
  { content, mode, isShared }: InvoiceDocumentState,
  paper: { readonly current: HTMLElement | null },
): void {
  const isStarted = useRef(false);
  const isShown = useRef(false);
  const shown = content && `${mode} ${content.invoice.invoice_id}`;
  const isReady = content !== undefined && !isShared && mode === content.invoice.display_mode;

  const shownNow = useEffectEvent(() => shown);
  const download = useEffectEvent(async () => {
    if (isStarted.current || new URLSearchParams(location.search).get(KEY) !== '1') return;
    isStarted.current = true;
    replaceQuery((query) => query.delete(KEY));
    const before = shown;
    await waitForImages(paper.current);
    if (!isShown.current || shownNow() !== before || !paper.current) return;
    try {
      await downloadInvoicePdf(paper.current, invoiceTitle(content!));
      setTimeout(() => window.close(), 1000);
    } catch (error) {
      console.error('Auto-download failed:', error);
      toastError("The PDF couldn't be made. Open this window again, or print the invoice.");
    }
  });
  useEffect(() => {
    isShown.current = true;
    if (isReady) void download();
    return () => void (isShown.current = false);
  }, [isReady]);
}
