/*
 * Brings QuickBooks payments onto the invoices they paid. A payment there comes as one part for
 * each invoice; a part becomes a row of invoicePayments, and the parts of one payment share a
 * single row of clientPayments, the receipt. Preview, import and sync first leave out parts that
 * are here or match a payment recorded by hand, then takeIn links those matches and adds the rest
 * one by one. Invoices have to be here first: import refuses a part without one, and sync skips
 * it.
 */
import { balance, invoiceAmount } from '#core/lib/invoices/invoiceTotal.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { QuickBooksPayment, SyncPhase } from '#core/records/accounting.ts';
import { type Call, Refusal } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change } from '../../rows.ts';
import { changeInvoice } from '../invoices/changeInvoice.ts';
import { companyReceipts } from '../invoices/clientPayments.ts';
import { companyPayments } from '../invoices/invoicePayments.ts';
import type { InvoiceRow } from '../invoices/invoiceRecords.ts';
import { nextPaymentId } from '../invoices/nextPaymentId.ts';
import type { ClientPaymentRow } from '../invoices/paymentRecords.ts';
import type { BookedPayment } from './bookRecords.ts';
import { connectedBooks } from './connectedBooks.ts';
import { booksInvoices } from './importInvoices.ts';
import { noteImported } from './noteImported.ts';
import { linkSameInvoices } from './sameInvoices.ts';
import { linkSameCheck, linkSamePayments, samePayments } from './samePayments.ts';
import { previewedRows } from './sentRows.ts';

/** What a payment paid of one invoice. */
type Part = BookedPayment & { readonly qb_invoice_id: string };

/** A payment can pay several invoices: the two ids together name each part. */
const idOf = (part: { readonly qb_payment_id?: unknown; readonly qb_invoice_id?: unknown }) =>
  `${String(part.qb_payment_id)} for ${String(part.qb_invoice_id)}`;

/**
 * Payments applied to no invoice stop here; the preview counts them as standalone_skipped.
 */
const isPart = (payment: BookedPayment): payment is Part => payment.qb_invoice_id !== null;

export function previewPayments(call: Call) {
  const { payments } = connectedBooks(call);
  const invoices = booksInvoices(call);
  const parts = payments.filter(isPart);
  const rows = notHere(parts, call).map((part): QuickBooksPayment => {
    const invoice = invoices.get(part.qb_invoice_id);
    return { ...part, invoice_number: invoice?.invoice_id ?? null, invoice_not_imported: !invoice };
  });
  // Matches with payments recorded by hand count as already imported, too. Of 3 payments with 1
  // standalone and none here, 2 rows remain.
  const stats = {
    fetched: payments.length,
    already_imported: parts.length - rows.length,
    standalone_skipped: payments.length - parts.length,
    invoice_not_imported: rows.filter((row) => row.invoice_not_imported).length,
  };
  return { rows, stats };
}

/** Takes in the payments that owners chose. Returns how many are new. */
export function importPayments(call: Call): number {
  const invoices = booksInvoices(call);
  // The list of imported ids isn't asked here, so an owner can bring back a part that was deleted.
  // Sync does ask it.
  const chosen = notHere(previewedRows(call, connectedBooks(call).payments.filter(isPart), idOf), call);
  const waiting = chosen.find(({ qb_invoice_id }) => !invoices.has(qb_invoice_id));
  if (waiting) throw new Refusal(409, `Payment ${waiting.qb_payment_id} waits for its invoice. Import that first.`);
  return takeIn(chosen, call);
}

/** Takes in the payments that were never here, of all invoices that are. */
export function syncPayments(call: Call): SyncPhase {
  const { payments, imported } = connectedBooks(call);
  const known = new Set(imported);
  const invoices = booksInvoices(call);
  // Taken before linkSame runs, which is fine because notHere leaves out the matches that linkSame
  // is about to link.
  const added = notHere(payments.filter(isPart), call).filter((part) => !known.has(idOf(part)));
  const ready = added.filter(({ qb_invoice_id }) => invoices.has(qb_invoice_id));
  // Linked on its own first to get the count; takeIn links again but doesn't report it.
  const linked = linkSame(call);
  return { linked, created: takeIn(ready, call), skipped_no_invoice: added.length - ready.length };
}

/**
 * Runs in two steps: by the stored ids first, then by likeness to payments without such a link.
 * The result of samePayments is asked for the same part objects that went in, so they must not be
 * copied in between.
 */
function notHere(parts: readonly Part[], call: Call): Part[] {
  const unknown = notKnown(parts, call);
  const same = samePayments(unknown, call);
  return unknown.filter((part) => !same.has(part));
}

/** Those that were neither imported nor linked to what somebody has recorded here. */
function notKnown(parts: readonly Part[], call: Call): Part[] {
  const invoices = booksInvoices(call);
  // The payment id alone would hide the second part of a payment once the first is here, so the
  // invoice number joins the key. A part whose invoice isn't here finds no row and stays in the
  // list.
  const here = new Set(companyPayments(call).map((row) => `${row.quickbooks_payment_id} ${row.invoice_id}`));
  return parts.filter((part) => !here.has(`${part.qb_payment_id} ${invoices.get(part.qb_invoice_id)?.invoice_id}`));
}

function linkSame(call: Call): number {
  linkSameInvoices(call);
  const linked = linkSamePayments(notKnown(connectedBooks(call).payments.filter(isPart), call), call);
  // Linked parts are noted like imported ones, so that a sync doesn't create them after somebody
  // deletes the payment here.
  noteImported(linked.map(idOf), call);
  return linked.length;
}

function takeIn(parts: readonly Part[], call: Call): number {
  // Refuses 0 as well as null, and does so before anything is linked or added.
  const untold = parts.find(({ amount }) => !amount);
  if (untold) throw new Refusal(409, `Payment ${untold.qb_payment_id} has no amount in QuickBooks.`);
  linkSame(call);
  const known = booksInvoices(call);
  for (const part of parts) {
    const { id } = known.get(part.qb_invoice_id)!;
    const invoice = call.records.invoices.find((row) => row.id === id)!; // an earlier part may have changed it
    // Has to come before addPart: a check written down by hand gets linked to this payment, and
    // growReceipt then finds it by that id. Otherwise the same money would get a second receipt.
    linkSameCheck(part, invoice.to_client_id, call);
    addPart(part, invoice, call);
  }
  noteImported(parts.map(idOf), call);
  return parts.length;
}

function addPart({ qb_payment_id, date, type, check_no, ...part }: Part, invoice: InvoiceRow, call: Call): void {
  const { records, me, clock } = call;
  const { invoice_id } = invoice;
  const amount = part.amount!;
  const made = { company_user_id: me.id, created_at: serverTime(clock.now()) };
  const paid = { type, check_no, fee: null, quickbooks_payment_id: qb_payment_id };
  // The receipt is grown before the new part is pushed, since growReceipt adds that amount to the
  // parts already stored; afterwards it would count twice.
  const receipt = growReceipt(qb_payment_id, amount, call) ?? {
    ...{ ...made, ...paid, amount },
    id: nextPaymentId('clientPayments', records),
    company_id: me.company_id,
    client_id: invoice.to_client_id,
    payment_date: date,
    payment_note: null,
    is_of_invoice: true,
  };
  // A grown receipt is in the list already; a new one isn't.
  if (!records.clientPayments.includes(receipt)) records.clientPayments.push(receipt);
  records.invoicePayments.push({
    ...{ ...made, ...paid, amount, invoice_id },
    id: nextPaymentId('invoicePayments', records),
    check_date: date,
    note: null,
    client_payment_id: receipt.id,
  });
  // Read after the push, so that the new part counts. With a total of 1000, a part of 400 leaves
  // 600 and the invoice stays sent; a further 600 leaves 0 and makes it paid on the date of that
  // part. An invoice in another status is left as it is.
  const payments = records.invoicePayments.filter((row) => row.invoice_id === invoice_id);
  if (invoice.status !== 'sent' || balance(invoiceAmount(invoice), payments).remaining > 0) return;
  changeInvoice(invoice, { status: 'paid', paid_at: `${date} 12:00:00` }, records);
}

/** The client's payment that a further part belongs to, if another part has brought it here: at least their sum came in. */
function growReceipt(qb_payment_id: string, added: number, call: Call): ClientPaymentRow | undefined {
  const { records } = call;
  const receipt = companyReceipts(call).find((row) => row.quickbooks_payment_id === qb_payment_id);
  if (!receipt) return undefined;
  const parts = records.invoicePayments.filter((row) => row.client_payment_id === receipt.id);
  // The larger amount wins. A receipt of 12.50 with that one part grows to 1692.50 when 1680 is
  // added. If the part of 1680 is deleted and comes again, the sum is 1692.50 once more and the
  // receipt stays. A check of 1700 written down by hand keeps its amount while its parts add up to
  // less.
  const amount = Math.max(receipt.amount, addAmounts([added, ...parts.map((part) => part.amount)]));
  return change(records.clientPayments, receipt, { amount, is_of_invoice: false });
}
