import { addAmounts } from '#core/lib/money.ts';
import type { Invoice } from '#core/records/invoice.ts';
import { getInvoice } from '#core/services/invoices.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import type { MoneyText } from '../presentation/useMoneyText.ts';

type Voided = Pick<Invoice, 'invoice_id' | 'payments'>;

/**
 * Asks before an invoice is voided, and says where its money is found then. `coming` is what is being recorded with it, in
 * dollars. Resolves to whether it shall be.
 */
export const askToVoid = (invoice: Voided, moneyText: MoneyText, coming = 0): Promise<boolean> =>
  confirmed({
    title: `Void invoice ${invoice.invoice_id}?`,
    message: "Its hours can be billed again. Once they are, this invoice can't be reopened.",
    warning: warnOfPaid(invoice, moneyText, coming),
    confirmLabel: 'Void',
  });

async function warnOfPaid(
  { invoice_id, payments }: Voided,
  moneyText: MoneyText,
  coming: number,
): Promise<string | undefined> {
  const loaded = await getInvoice(invoice_id); // somebody may have recorded a payment meanwhile
  const known = (loaded.success ? loaded.invoice.payments : payments).map(({ amount }) => amount);
  const paid = addAmounts([...known, coming]);
  if (paid <= 0) return undefined;
  return `The ${moneyText(paid, 'clientRate')} paid on it won't count for the next invoice by itself. Open the payment under “Payments”, beside the list of invoices: take it off this invoice, and apply it to the next.`;
}
