import { balance, invoiceAmount } from '#core/lib/invoices/invoiceTotal.ts';
import type { ClientPayment, Invoice, InvoicePayment } from '#core/records/invoice.ts';
import type { Question } from '#ui/dialogs/useAskOnce.ts';
import type { MoneyText } from '../../presentation/useMoneyText.ts';
import { isOfOneInvoice } from './findRecorded.ts';

/** What to ask before an invoice gets more dollars than it needs; nothing where it needs them. */
export function findExcess(
  { invoice_id, status }: Pick<Invoice, 'invoice_id' | 'status'>,
  remaining: number,
  amount: number,
  moneyText: MoneyText,
): Question | undefined {
  const needed = status === 'voided' ? 0 : Math.max(0, remaining);
  if (amount <= needed) return undefined;
  const need = needed > 0 ? `needs only ${moneyText(needed, 'clientRate')}` : 'needs nothing more';
  return {
    title: `More than invoice ${invoice_id} needs?`,
    message:
      status === 'voided' ? `Invoice ${invoice_id} is voided: nobody has to pay it.` : `Invoice ${invoice_id} ${need}.`,
    confirmLabel: 'Record it',
    danger: false,
  };
}

/** The same before a payment that the invoice has is raised to so many dollars. */
export function findRaisedExcess(
  invoice: Invoice,
  { id, amount: former }: Pick<InvoicePayment, 'id' | 'amount'>,
  amount: number,
  moneyText: MoneyText,
): Question | undefined {
  const others = invoice.payments.filter((one) => one.id !== id);
  const { remaining } = balance(invoiceAmount(invoice), others);
  return amount > (former ?? 0) ? findExcess(invoice, remaining, amount, moneyText) : undefined;
}

/**
 * What to ask before an invoice gets more of a client's payment than the other invoices leave of it. `warning` is what else
 * speaks against it.
 */
export function findOverdraft(
  payments: readonly ClientPayment[],
  { id, amount: former }: Pick<InvoicePayment, 'id' | 'amount'>,
  amount: number,
  moneyText: MoneyText,
  warning = '',
): Question | undefined {
  const whole = payments.find((payment) => payment.invoice_payments.some((part) => part.id === id));
  if (!whole || isOfOneInvoice(whole)) return undefined;
  const others = whole.invoice_payments.filter((part) => part.id !== id);
  const received = Number(whole.amount ?? 0);
  const { paid, remaining } = balance(received, others);
  if (amount <= Math.max(remaining, former ?? 0)) return undefined;
  const left = paid > 0 ? `, of which other invoices leave ${moneyText(remaining, 'clientRate')}` : '';
  return {
    title: 'More than came in?',
    message:
      `This payment is a part of ${moneyText(received, 'clientRate')}${left}. If more came in, correct that under “Payments”, beside the list of invoices.\n${warning}`.trim(),
    confirmLabel: 'Record it',
    danger: false,
  };
}
