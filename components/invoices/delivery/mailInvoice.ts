import { createOnce, keptAsText, type Unanswered } from '#core/api/createOnce.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
import { getInvoice, sendInvoice } from '#core/services/invoices.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import type { OpenInvoice } from '../document/invoiceContext.ts';
import { invoiceTitle } from '../document/invoiceTitle.ts';
import { saveTotal } from '../edits/changeInvoice.ts';
import { copyPaper } from './copyPaper.ts';
import { copiesOf, mailBody, type MailForm } from './mailForm.ts';
import { uploadInvoicePdf } from './uploadInvoicePdf.ts';

interface Attempt {
  readonly message: ReturnType<typeof messageOf>;
  /** Once mailed, it isn't any more: that tells whether an unanswered try has worked. */
  readonly wasOpen: boolean;
}

/** Nothing was mailed, for certain. */
const refusal = (message?: string): ServiceFailure => ({ success: false, status: 422, message });
const NO_PDF = refusal('Could not generate or send the invoice PDF. Please try again.');
const DECLINED = refusal();

/**
 * Mails an invoice with its PDF, once. Resolves to whether it was; what went wrong is told wherever the person is by then.
 * `onProgress` gets what is being done.
 */
export async function mailInvoice(
  invoice: OpenInvoice,
  mail: MailForm,
  unanswered: Unanswered<string>,
  onProgress: (text: string) => void,
): Promise<boolean> {
  const { content, paper, publish, reload } = invoice;
  let copy = copyPaper(paper.current!); // the document may be closed meanwhile
  const { invoice_id, status } = content.invoice;
  const message = messageOf(mail);

  async function send(): Promise<ServiceResult> {
    onProgress('Generating PDF...');
    // Once it is mailed, the invoice no longer follows its lines. This also brings what others have changed on it.
    const failure = await saveTotal(invoice);
    if (failure) return refusal(failure.message ?? "Couldn't save the invoice's total. Nothing was sent.");
    await new Promise((drawn) => setTimeout(drawn));
    if (paper.current) copy = copyPaper(paper.current);
    let path: string;
    try {
      path = await uploadInvoicePdf(copy, invoiceTitle(content));
    } catch (error) {
      console.error('[invoice-pdf] send failed:', error);
      return NO_PDF;
    }
    onProgress('Sending Email...');
    const { to, copies, subject, body, senderName } = message;
    const answer = await sendInvoice(invoice_id, to, copies, subject, body, senderName, path);
    return answer.success || !isUnanswered(answer) ? answer : ((await findSent()) ?? answer);
  }

  /** Only an open invoice tells whether it was mailed: it isn't open any more. */
  async function findSent(): Promise<ServiceResult | undefined> {
    const answer = status === 'open' ? await getInvoice(invoice_id) : undefined;
    return answer?.success && answer.invoice.status === 'sent' ? answer : undefined;
  }

  async function find(before: Attempt, wanted: Attempt): Promise<ServiceResult | undefined> {
    if (!isEqualObject(before.message, wanted.message)) return undefined; // another mail
    if (!before.wasOpen) return (await mayRepeat(message.to)) ? undefined : DECLINED;
    const answer = await getInvoice(invoice_id);
    return answer.success && answer.invoice.status === 'open' ? undefined : answer;
  }

  const mailOnce = createOnce(send, find, keptAsText<Attempt>(unanswered));
  const { outcome, answer } = await mailOnce({ message, wasOpen: status === 'open' });
  if (outcome === 'done') {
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

const mayRepeat = (to: string) =>
  confirmed({
    title: 'Send it again?',
    message: `There was no answer to the last try, so ${to} may have this mail already.`,
    confirmLabel: 'Send again',
    danger: false,
  });
