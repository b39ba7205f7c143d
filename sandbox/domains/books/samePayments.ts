import { addAmounts } from '#core/lib/money.ts';
import { plainNumber } from '#core/lib/plainNumber.ts';
import type { Call } from '../../call.ts';
import { change } from '../../rows.ts';
import { companyReceipts, partsOf } from '../invoices/clientPayments.ts';
import { companyPayments } from '../invoices/invoicePayments.ts';
import type { ClientPaymentRow, InvoicePaymentRow } from '../invoices/paymentRecords.ts';
import type { BookedPayment } from './bookRecords.ts';
import { booksInvoices } from './importInvoices.ts';

/**
 * Payments that somebody has recorded both here and in QuickBooks: what the same invoice got, and by the same check where
 * both name one. Counted twice, an invoice would look overpaid.
 */
export function samePayments<Part extends BookedPayment>(
  parts: readonly Part[],
  call: Call,
): ReadonlyMap<Part, InvoicePaymentRow> {
  const invoices = booksInvoices(call);
  const unknown = new Set(companyPayments(call).filter((row) => !row.quickbooks_payment_id));
  const same = new Map<Part, InvoicePaymentRow>();
  for (const part of parts) {
    const number = invoices.get(part.qb_invoice_id)?.invoice_id;
    const row = [...unknown].find(
      ({ invoice_id, amount, check_no }) =>
        invoice_id === number && amount === part.amount && canBeSame(check_no, part.check_no),
    );
    if (!row) continue;
    same.set(part, row);
    unknown.delete(row); // an invoice may get the same sum again
  }
  return same;
}

/** Whether two numbers are one, or a side names none. */
function canBeSame(...numbers: readonly (string | null)[]): boolean {
  return new Set(numbers.map(plainNumber).filter(Boolean)).size < 2;
}

/** Notes that they are one each. Returns those of QuickBooks. */
export function linkSamePayments<Part extends BookedPayment>(parts: readonly Part[], call: Call): Part[] {
  const { records } = call;
  const same = samePayments(parts, call);
  for (const [{ qb_payment_id: quickbooks_payment_id }, row] of same) {
    change(records.invoicePayments, row, { quickbooks_payment_id });
    const receipt = companyReceipts(call).find(({ id }) => id === row.client_payment_id);
    if (receipt && !receipt.quickbooks_payment_id) change(records.clientPayments, receipt, { quickbooks_payment_id });
  }
  return [...same.keys()];
}

/**
 * Notes that a check of QuickBooks is one that somebody has written down here and not applied to its invoice yet: a second
 * payment would count the client's money twice.
 */
export function linkSameCheck({ qb_payment_id, check_no, amount }: BookedPayment, client_id: string, call: Call): void {
  const receipts = companyReceipts(call);
  const number = plainNumber(check_no);
  if (!number || receipts.some((row) => row.quickbooks_payment_id === qb_payment_id)) return;
  const payers = call.records.clients.filter((row) => row.id === client_id || row.billable_client_id === client_id);
  const unapplied = (row: ClientPaymentRow) =>
    addAmounts([row.amount, ...partsOf(row, call).map((part) => -part.amount)]);
  const same = receipts.find(
    (row) =>
      !row.quickbooks_payment_id &&
      payers.some(({ id }) => id === row.client_id) &&
      plainNumber(row.check_no) === number &&
      unapplied(row) >= (amount ?? Infinity),
  );
  if (same) change(call.records.clientPayments, same, { quickbooks_payment_id: qb_payment_id });
}
