import { invoiceProfit } from '#components/invoices/edits/invoiceProfit.ts';
import { Money } from '#components/presentation/Money.tsx';
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { balance, invoiceAmount } from '#core/lib/invoices/invoiceTotal.ts';
import { groupDigits } from '#core/lib/money.ts';
import type { Invoice } from '#core/records/invoice.ts';

interface MoneyCellProps {
  readonly invoice: Invoice;
}

/** What an invoice leaves once its workers and costs are paid, and how much of its total that is. */
export function ProfitCell({ invoice }: MoneyCellProps) {
  const { hideProfit } = usePresentationMode();
  const total = invoice.total ?? 0;
  const { profit, margin } = invoiceProfit(total, invoice, []);
  return (
    <>
      <Money amount={profit} kind="profit" />
      {total > 0 && !hideProfit && <small>{groupDigits(margin.toFixed(2))}%</small>}
    </>
  );
}

/** What the client has to pay, and what is left of it once something came in. */
export function AmountCell({ invoice }: MoneyCellProps) {
  const amount = invoiceAmount(invoice);
  const { remaining } = balance(amount, invoice.payments);
  return (
    <>
      <Money
        amount={amount}
        kind="clientRate"
        className={`text-13 leading-4 font-semibold ${remaining === 0 ? 'text-success-ink' : ''}`}
      />
      {invoice.payments.length > 0 && remaining !== 0 && (
        <small className={remaining > 0 ? 'text-danger-ink' : 'text-primary-ink'}>
          {remaining < 0 && 'Overpaid '}
          <Money amount={Math.abs(remaining)} kind="clientRate" />
        </small>
      )}
    </>
  );
}
