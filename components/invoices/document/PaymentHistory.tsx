/*
 * Lists the payments of the open invoice, then their total and the balance. The rows come from the
 * invoice's record and both totals from `sums`, so nothing is added up here.
 */
import { capitalize } from '#core/lib/names.ts';
import type { InvoicePayment } from '#core/records/invoice.ts';
import { useInvoice } from './invoiceContext.ts';
import { InvoiceMoney } from './InvoiceMoney.tsx';

/** What has been paid, and what is left. */
export function PaymentHistory() {
  const { content, sums } = useInvoice();
  const { payments } = content.invoice;
  if (payments.length === 0) return null;
  return (
    <section className="invoice-payments break-inside-avoid">
      <h2>PAYMENT HISTORY</h2>
      {payments.map((payment) => (
        <div key={payment.id}>
          <span>{payment.check_date}</span>
          <span className="is-how">{howPaid(payment)}</span>
          <InvoiceMoney amount={payment.amount ?? 0} />
        </div>
      ))}
      <div className="is-sum">
        <span className="is-how">Total Paid:</span>
        <InvoiceMoney amount={sums.paid} />
      </div>
      <div className="is-sum">
        <span className="is-how">Remaining Balance:</span>
        <InvoiceMoney amount={sums.remaining} className={sums.remaining > 0 ? 'text-danger-ink' : 'text-success-ink'} />
      </div>
    </section>
  );
}

function howPaid({ type, check_no }: InvoicePayment): string {
  // A payment without a type counts as a check: number 1042 gives "Check #1042", no number gives
  // "Check".
  if (!type || type === 'check') return check_no ? `Check #${check_no}` : 'Check';
  // `filter(Boolean)` drops a missing number, so that no space trails behind the type.
  return [capitalize(type), check_no].filter(Boolean).join(' ');
}
