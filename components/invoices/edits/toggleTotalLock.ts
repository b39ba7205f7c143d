import { sumInvoice } from '#core/lib/invoices/invoiceTotal.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { OpenInvoice } from '../document/invoiceContext.ts';
import type { InvoiceContent } from '../document/loadInvoice.ts';
import { countedLines } from '../document/useInvoiceDocument.ts';
import { type AgreedTotal, changeInvoice, showNewest } from './changeInvoice.ts';
import { latestOf } from './openInvoices.ts';
import { toastUndoableStep } from './toastUndoableChange.ts';

/**
 * Fixes the total of an invoice, or lets it follow its lines again. A total that is lost by that can be taken back, also
 * once the lines' own is fixed. Resolves to a failure, else to nothing.
 */
export async function toggleTotalLock(invoice: OpenInvoice): Promise<ServiceFailure | undefined> {
  let agreed: AgreedTotal | undefined;
  const total_locked = !invoice.content.invoice.total_locked;
  const failure = await changeInvoice(invoice, { total_locked }, { onTotalLost: (lost) => (agreed = lost) });
  if (failure || !agreed) return failure;
  const isAsLeft = ({ invoice: now, lines }: InvoiceContent) =>
    !now.total_locked || sumInvoice(now, countedLines(lines, latestOf(invoice).newRows)).other === undefined;
  toastUndoableStep(
    invoice,
    'The total follows the lines again.',
    isAsLeft,
    () => changeInvoice(latestOf(invoice), { ...agreed, total_locked: true }),
    (now) => showNewest(latestOf(invoice), now),
  );
  return undefined;
}
