/*
 * Draws the sums as they were worked out for the open invoice; only the discount is taken from the
 * lines here. Owners see the service fee as a line of their own on the screen, and the plain row
 * only in print.
 */
import { discount } from '#core/lib/invoices/invoiceTotal.ts';
import { ServiceFeeLine } from '../edits/ServiceFeeLine.tsx';
import { feeWords } from './feeWords.ts';
import { useInvoice } from './invoiceContext.ts';
import { InvoiceMoney } from './InvoiceMoney.tsx';

/** What an invoice comes to. */
export function InvoiceTotals() {
  const { content, sums, isShared } = useInvoice();
  // Just tells what was not billed and is not taken off again: a subtotal of 1390 with a discount
  // of 140 and a fee of 25 comes to 1415.
  const unbilled = discount(content.lines);
  return (
    <div className="invoice-sums break-inside-avoid">
      {sums.adjustment !== undefined && (
        <div>
          <span>Adjustment</span>
          <InvoiceMoney amount={sums.adjustment} />
        </div>
      )}
      <div>
        <span>Subtotal</span>
        <InvoiceMoney amount={sums.total} />
      </div>
      {unbilled > 0 && (
        <div>
          <span>Discount</span>
          <InvoiceMoney amount={unbilled} />
        </div>
      )}
      {!isShared && <ServiceFeeLine />}
      {sums.fee > 0 && (
        <div className={isShared ? '' : 'print-only'}>
          <span>Service Fee{feeWords(content.invoice)}</span>
          <InvoiceMoney amount={sums.fee} />
        </div>
      )}
      <div className="is-total">
        <span>TOTAL</span>
        <InvoiceMoney amount={sums.amount} />
      </div>
    </div>
  );
}
