import { useEffect, useRef } from 'react';
import { isDesktopProgram } from '#core/desktop/isDesktopProgram.ts';
import { replaceQuery } from '#core/navigation/replaceQuery.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import type { OpenInvoice } from '../document/invoiceContext.ts';
import { invoiceTitle } from '../document/invoiceTitle.ts';
import { downloadInvoicePdf } from './downloadInvoicePdf.ts';
import { waitForImages } from './waitForImages.ts';
import { whenPaperSaved } from './whenPaperSaved.ts';

const KEY = 'autoDownload';

/**
 * Downloads the PDF of an invoice whose window was opened for that, by `?autoDownload=1`, and closes the window. The
 * address forgets it at once: a window that is loaded anew downloads nothing.
 */
export function useAutoDownload(invoice: OpenInvoice): void {
  const isShown = useRef(false);
  const { invoice_id, display_mode } = invoice.content.invoice;
  const name = `${invoice_id} ${invoice.mode}`;
  const isReady = invoice.mode === display_mode;
  const now = useSteadyCallback(() => ({ ...invoice, name }));

  useEffect(() => {
    isShown.current = true;
    if (isReady && new URLSearchParams(location.search).get(KEY) === '1') {
      replaceQuery((query) => query.delete(KEY));
      void download();
    }
    return () => void (isShown.current = false);

    async function download() {
      await waitForImages(now().paper.current);
      if (!(await whenPaperSaved(now()))) return toastError("No PDF was made: the invoice isn't saved yet.");
      const { content, paper, name: shown } = now();
      if (!isShown.current || shown !== name) return;
      try {
        await downloadInvoicePdf(paper.current!, invoiceTitle(content));
        if (!isDesktopProgram()) setTimeout(() => window.close(), 1000); // else the program does, once the file is saved
      } catch (error) {
        console.error('Auto-download failed:', error);
        toastError("The PDF couldn't be made. You can print the invoice instead.", { autoClose: false });
      }
    }
  }, [isReady, name, now]);
}
