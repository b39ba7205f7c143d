import { createOnce, keptAsText, type Unanswered } from '#core/api/createOnce.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { InvoiceNumber, InvoiceStatus } from '#core/records/invoice.ts';
import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
import { getInvoice, sendInvoice } from '#core/services/invoices.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import type { MoneyText } from '../../presentation/useMoneyText.ts';
import type { OpenInvoice } from '../document/invoiceContext.ts';
import { invoiceTitle } from '../document/invoiceTitle.ts';
import { saveTotal } from '../edits/changeInvoice.ts';
import { latestOf } from '../edits/openInvoices.ts';
import { statusLook } from '../edits/statuses.ts';
import { copyPaper } from './copyPaper.ts';
import { copiesOf, mailBody, type MailForm } from './mailForm.ts';
import { uploadInvoicePdf } from './uploadInvoicePdf.ts';
import { whenPaperSaved } from './whenPaperSaved.ts';

interface Attempt {
  readonly message: ReturnType<typeof messageOf>;
  /** Once mailed, it isn't any more: that tells whether an unanswered try has worked. */
  readonly wasOpen: boolean;
}

/** Nothing was mailed, for certain. */
const refusal = (message?: string): ServiceFailure => ({ success: false, status: 422, message });
const NO_PDF = refusal('Could not generate or send the invoice PDF. Please try again.');
const DECLINED = refusal();

/** What its writer has seen of an invoice. */
interface Seen {
  readonly status: InvoiceStatus;
  /** Dollars that the client has to pay. */
  readonly amount: number;
}

export const seenOf = ({ content, sums }: Pick<OpenInvoice, 'content' | 'sums'>): Seen => ({
  status: content.invoice.status,
  amount: sums.amount,
});

interface Options {
  readonly unanswered: Unanswered<string>;
  /** When the mail was begun. Once they have agreed to a change, that. */
  readonly seen: { current: Seen };
  readonly moneyText: MoneyText;
  /** Gets what is being done. */
  readonly onProgress: (text: string) => void;
}

/**
 * Mails an invoice with its PDF, once, and as its writer has seen it: they are asked where it isn't that any more. Resolves
 * to whether it was; what went wrong is told wherever the person is by then.
 */
export async function mailInvoice(
  invoice: OpenInvoice,
  mail: MailForm,
  { unanswered, seen, moneyText, onProgress }: Options,
): Promise<boolean> {
  const { content, publish, reload } = invoice;
  let copy = copyPaper(invoice.paper.current!); // the document may be closed meanwhile
  const { invoice_id } = content.invoice;
  const message = messageOf(mail);
  const tries = keptAsText<Attempt>(unanswered);
  const attempt = (): Attempt => ({ message, wasOpen: seen.current.status === 'open' });

  async function send(): Promise<ServiceResult> {
    onProgress('Generating PDF...');
    let path = '';
    let drawn: string | undefined;
    // What was changed while the PDF was drawn has it drawn anew.
    for (;;) {
      const refused = await look();
      if (refused) return refused;
      if (copy.textContent === drawn) break;
      drawn = copy.textContent;
      try {
        path = await uploadInvoicePdf(copy.cloneNode(true) as HTMLElement, invoiceTitle(content));
      } catch (error) {
        console.error('[invoice-pdf] send failed:', error);
        return NO_PDF;
      }
    }
    onProgress('Sending Email...');
    tries.set(attempt()); // a colleague may have sent it since the first look
    const { to, copies, subject, body, senderName } = message;
    const { status } = seen.current;
    const answer = await sendInvoice(invoice_id, to, copies, subject, body, senderName, path, status);
    if (answer.success) return answer;
    if (isUnanswered(answer)) return (await findSent()) ?? answer;
    if (answer.status !== 409) return answer;
    const refused = await look(); // a colleague was quicker by a moment
    return refused ?? (seen.current.status === status ? answer : send());
  }

  /** Copies the invoice as it is by now. Resolves to why it isn't to be sent like that, else to nothing. */
  async function look(): Promise<ServiceFailure | undefined> {
    let now = seen.current;
    // Once it is mailed, the invoice no longer follows its lines. This also brings what others have changed on it.
    const failure = await saveTotal(invoice, ({ status }, { amount }) => (now = { status, amount }));
    if (failure) return refusal(failure.message ?? "Couldn't save the invoice's total. Nothing was sent.");
    const isChanged = now.amount !== seen.current.amount;
    if (isChanged && !latestOf(invoice).paper.current) {
      return refusal(`Nothing was sent: invoice ${invoice_id} has changed. Open it to send it.`);
    }
    if (isChanged || now.status !== seen.current.status) {
      if (!(await askToSendChanged(invoice_id, seen.current, now, moneyText))) return DECLINED;
      seen.current = now;
    }
    if (!(await whenPaperSaved(latestOf(invoice)))) return refusal("Nothing was sent: the invoice isn't saved yet.");
    const { paper } = latestOf(invoice);
    if (paper.current) copy = copyPaper(paper.current);
    return undefined;
  }

  /** Only an open invoice tells whether it was mailed: it isn't open any more. */
  async function findSent(): Promise<ServiceResult | undefined> {
    const answer = seen.current.status === 'open' ? await getInvoice(invoice_id) : undefined;
    return answer?.success && answer.invoice.status === 'sent' ? answer : undefined;
  }

  async function find(before: Attempt, wanted: Attempt): Promise<ServiceResult | undefined> {
    if (!isEqualObject(before.message, wanted.message)) return undefined; // another mail
    if (!before.wasOpen) return (await mayRepeat(message.to)) ? undefined : DECLINED;
    const answer = await getInvoice(invoice_id);
    return answer.success && answer.invoice.status === 'open' ? undefined : answer;
  }

  const { outcome, answer } = await createOnce(send, find, tries)(attempt());
  if (outcome === 'done') {
    const { status } = seen.current;
    publish({ status: status === 'open' ? 'sent' : status, is_locked: true });
    toastSuccess('Send invoice email successfully.');
    return true;
  }
  if (outcome === 'unknown') {
    toastError('There was no answer, so the invoice may have been sent.');
    void reload();
  } else if (answer !== DECLINED) {
    toastFailure(answer, 'Failed to send the invoice email. Please try again.');
  }
  return false;
}

const messageOf = (mail: MailForm) => ({
  to: mail.clientEmail.trim(),
  copies: copiesOf(mail),
  subject: mail.subject,
  body: mailBody(mail.body),
  senderName: mail.senderName,
});

const askToSendChanged = (number: InvoiceNumber, seen: Seen, now: Seen, moneyText: MoneyText) => {
  const words = ({ amount, status }: Seen) => `${moneyText(amount, 'clientRate')} and “${statusLook(status).label}”`;
  return confirmed({
    title: `Send invoice ${number} as it is now?`,
    message: `It was ${words(seen)}. By now it is ${words(now)}.`,
    confirmLabel: 'Send',
    danger: false,
  });
};

const mayRepeat = (to: string) =>
  confirmed({
    title: 'Send it again?',
    message: `There was no answer to the last try, so ${to} may have this mail already.`,
    confirmLabel: 'Send again',
    danger: false,
  });
