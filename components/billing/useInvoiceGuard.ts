import { explained } from '#core/api/explained.ts';
import { ownChoice } from '#core/api/ownChoice.ts';
import { invoiceAmount } from '#core/lib/invoices/invoiceTotal.ts';
import { INVOICE_STATUSES } from '#core/lib/payments.ts';
import type { Invoice, InvoiceLine, InvoiceNumber } from '#core/records/invoice.ts';
import { type AdditionTerms, getInvoice } from '#core/services/invoices.ts';
import { askToChoose } from '#ui/dialogs/askToChoose.tsx';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { useMoneyText } from '../presentation/useMoneyText.ts';

export interface InvoiceQuestion {
  readonly title: string;
  readonly message: string;
  readonly confirmLabel: string;
  readonly danger: boolean;
}

type Answer =
  /** The person thought better of it, or the invoice can't be looked at. */
  | { readonly refusal: Refusal }
  | {
      readonly refusal?: undefined;
      readonly terms: AdditionTerms;
      /** For afterwards: names what the invoice comes to, if that was in question. */
      readonly tellTotal: () => Promise<void>;
    };

/** For what needs no question. */
export const UNASKED: Answer = { terms: {}, tellTotal: async () => {} };

/** What is said of a paid invoice to which something is added. */
export const becomesSent = ({ total_locked }: Pick<Invoice, 'total_locked'>) =>
  `is paid, and becomes “Sent” again${total_locked ? ' if its total is raised' : ''}`;

const look = (number: InvoiceNumber) => getInvoice(number, false, new AbortController().signal); // not an older answer

/**
 * Ask the returned function before something goes on an invoice, with a question about the invoice as it is by now. Nobody is
 * asked once `isOpen` says that they have closed what asks.
 */
export function useInvoiceGuard(isOpen = () => true) {
  const moneyText = useMoneyText();
  const amountOf = (invoice: Invoice) => moneyText(invoiceAmount(invoice), 'clientRate');

  return async (
    number: InvoiceNumber,
    questionAbout: (invoice: Invoice, lines: readonly InvoiceLine[]) => InvoiceQuestion | undefined,
  ): Promise<Answer> => {
    const found = await look(number);
    if (!found.success) return { refusal: explained(found) };
    if (!isOpen()) return { refusal: ownChoice };
    const { invoice, timers } = found;
    const question = questionAbout(invoice, timers);
    if (!question) return UNASKED;

    const tellTotal = async () => {
      if (!invoice.total_locked && invoice.status !== 'paid') return;
      const now = await look(number);
      if (!now.success) return;
      toastSuccess(
        `Invoice #${number} comes to ${amountOf(now.invoice)}, and is “${INVOICE_STATUSES[now.invoice.status]}”.`,
      );
    };
    if (!invoice.total_locked) {
      return (await confirmed(question)) ? { terms: {}, tellTotal } : { refusal: ownChoice };
    }
    const { title, message } = question;
    const choice = await askToChoose({
      title,
      message: `${message} The total of ${amountOf(invoice)} was agreed on.`.trim(),
      answers: { keep: 'Keep the total', raise: 'Raise the total' },
    });
    return choice ? { terms: { raise_total: choice === 'raise' }, tellTotal } : { refusal: ownChoice };
  };
}
