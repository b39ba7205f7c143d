import { subtotal } from '#core/lib/invoices/invoiceTotal.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { InvoiceNumber } from '#core/records/invoice.ts';
import type { Call } from '../../call.ts';
import { isYes } from '../../sentFields.ts';
import { changeInvoice } from './changeInvoice.ts';
import { invoiceLines } from './invoiceLines.ts';

/**
 * Puts something on an invoice by `add`, and on top of its total what that comes to, unless the total follows the lines by
 * itself. One that was agreed on stays, unless the request raises it.
 */
export function withRaisedTotal<Added>(
  invoice_id: InvoiceNumber | null | undefined,
  { records, sent }: Call,
  add: () => Added,
): Added {
  if (!invoice_id) return add();
  const linesTotal = () => subtotal(invoiceLines(invoice_id, records));
  const before = linesTotal();
  const added = add();
  const invoice = records.invoices.find((row) => row.invoice_id === invoice_id)!;
  const { status, total, total_locked } = invoice;
  if (total_locked ? !isYes(sent.raise_total) : status === 'open') return added;
  const more = addAmounts([linesTotal(), -before]);
  // What is new was never paid.
  const isUnpaid = status === 'paid' && more > 0;
  changeInvoice(
    invoice,
    { total: addAmounts([total, more]), ...(isUnpaid && { status: 'sent', paid_at: null }) },
    records,
  );
  return added;
}
