import { useRef } from 'react';
import { inThisPage } from '#core/api/createOnce.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { useMoneyText } from '../../presentation/useMoneyText.ts';
import type { OpenInvoice } from '../document/invoiceContext.ts';
import { invoiceTitle } from '../document/invoiceTitle.ts';
import { askToSendFree } from './askToSendFree.ts';
import { printInvoice } from './printInvoice.ts';
import { writeInvoiceMail } from './SendInvoiceModal.tsx';
import { useAutoDownload } from './useAutoDownload.ts';
import { whenPaperSaved } from './whenPaperSaved.ts';

/** How an invoice leaves the application. */
interface InvoiceDelivery {
  readonly print: () => void;
  /** Opens the dialog that mails it, which draws itself. */
  readonly openSend: () => void;
}

/** Prints the document, or mails it as a PDF. In a window that was opened for it, the PDF is downloaded at once. */
export function useInvoiceDelivery(invoice: OpenInvoice): InvoiceDelivery {
  useAutoDownload(invoice);
  const { state } = useAppContext();
  const sender = state.userData;
  const invoiceNow = useSteadyCallback(() => invoice);
  const unanswered = useRef(inThisPage<string>());
  const moneyText = useMoneyText();
  const isWaiting = useRef(false); // who doesn't want to wait presses twice
  const isReady = async () => {
    if (isWaiting.current) return false;
    isWaiting.current = true;
    const isSaved = await whenPaperSaved(invoice);
    isWaiting.current = false;
    return isSaved;
  };
  const print = async () => {
    if (!(await isReady())) return;
    const { content, paper } = invoiceNow();
    if (paper.current) await printInvoice(paper.current, invoiceTitle(content));
  };
  const openSend = async () => {
    if (!sender || !(await isReady())) return;
    const now = invoiceNow();
    if (!now.paper.current || (now.sums.amount === 0 && !(await askToSendFree(now)))) return;
    writeInvoiceMail({ invoiceNow, sender, unanswered: unanswered.current, moneyText });
  };
  return { print: () => void print(), openSend: () => void openSend() };
}
