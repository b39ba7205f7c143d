/*
 * Brings invoices from the connected QuickBooks books into the company's own records, either as an
 * owner chose them from a preview or by a sync. Preview, import and sync start from booksInvoices,
 * which counts an invoice as known when a row here carries its QuickBooks id or sameInvoices
 * matches it. Import and sync hand what is left to takeIn, which checks the batch, links matches,
 * adds rows with their lines and notes the ids as imported. That list of ids keeps a sync from
 * bringing back an invoice that was deleted here, while a chosen import still can.
 */
import { invoiceAmount } from '#core/lib/invoices/invoiceTotal.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { QuickBooksInvoice, SyncPhase } from '#core/records/accounting.ts';
import type { InvoiceNumber } from '#core/records/invoice.ts';
import { type Call, Refusal } from '../../call.ts';
import type { ClientRow } from '../company/clientRecords.ts';
import { BLANK_INVOICE } from '../invoices/blankInvoice.ts';
import { clientOf, companyInvoices } from '../invoices/invoiceRecord.ts';
import type { InvoiceRow } from '../invoices/invoiceRecords.ts';
import { newItem } from '../invoices/newItem.ts';
import { nextNumber, nextRowId } from '../invoices/nextNumber.ts';
import type { BookedInvoice } from './bookRecords.ts';
import { connectedBooks } from './connectedBooks.ts';
import { customerClients } from './importCustomers.ts';
import { noteImported } from './noteImported.ts';
import { linkSameInvoices, sameInvoices } from './sameInvoices.ts';
import { previewedRows } from './sentRows.ts';

/** The company's invoices that QuickBooks has, too, by their id there. */
export const booksInvoices = (call: Call): ReadonlyMap<string | null, InvoiceRow> =>
  new Map([...sameInvoices(call), ...companyInvoices(call).map((row) => [row.quickbooks_invoice_id, row] as const)]);

/** The company's invoice that has the number of one in QuickBooks. */
const withItsNumber = ({ invoice_number }: Pick<BookedInvoice, 'invoice_number'>, call: Call) =>
  companyInvoices(call).find(({ invoice_id }) => invoice_id === invoice_number);

/**
 * Leaves out what has a counterpart here, and drops the lines of the rest. A missing client or a
 * taken number doesn't hide a row but flags it, so that the owner sees what would block the import
 * or change the number.
 */
export function previewInvoices(call: Call) {
  const { invoices } = connectedBooks(call);
  const clients = customerClients(call);
  const known = booksInvoices(call);
  const rows = invoices
    .filter(({ qb_id }) => !known.has(qb_id))
    .map(({ lines: _lines, ...invoice }): QuickBooksInvoice => {
      const client = clients.get(invoice.qb_customer_id);
      const other = withItsNumber(invoice, call);
      return {
        ...invoice,
        tallowmere_client_name: client?.name ?? null,
        customer_not_linked: !client,
        ...(other && {
          same_number: {
            client_name: clientOf(other, call.records)?.name ?? null,
            total: invoiceAmount(other),
            status: other.status,
          },
        }),
      };
    });
  const customer_not_linked = rows.filter((row) => row.customer_not_linked).length;
  return {
    rows,
    stats: { fetched: invoices.length, already_imported: invoices.length - rows.length, customer_not_linked },
  };
}

/** Takes in the invoices that owners chose. Returns how many are new. */
export function importInvoices(call: Call): number {
  const known = booksInvoices(call);
  const clients = customerClients(call);
  const chosen = previewedRows(call, connectedBooks(call).invoices, ({ qb_id }) => String(qb_id)).filter(
    ({ qb_id }) => !known.has(qb_id),
  );
  // One missing client refuses the whole choice, before takeIn has stored anything.
  const waiting = chosen.find(({ qb_customer_id }) => !clients.has(qb_customer_id));
  if (waiting) throw new Refusal(409, `${waiting.qb_customer_name} is no client. Import that customer first.`);
  return takeIn(chosen, call);
}

/** Takes in the invoices that were never here, of all customers that are clients, unless another one has their number. */
export function syncInvoices(call: Call): SyncPhase {
  const { invoices, imported } = connectedBooks(call);
  const known = booksInvoices(call);
  const clients = customerClients(call);
  // What is neither here now nor was taken in before is new. The skipped counts are differences
  // between this list and the two after it: of 4 added, 3 ready and 2 free, 1 lacks a customer and
  // 1 has a taken number.
  const added = invoices.filter(({ qb_id }) => !known.has(qb_id) && !imported.includes(qb_id));
  const ready = added.filter(({ qb_customer_id }) => clients.has(qb_customer_id));
  const free = ready.filter((invoice) => !withItsNumber(invoice, call));
  // Properties are evaluated from top to bottom. The count of links has to come first, since
  // takeIn links too and drops its count.
  return {
    linked: linkSameInvoices(call),
    created: takeIn(free, call),
    skipped_no_customer: added.length - ready.length,
    skipped_same_number: ready.length - free.length,
  };
}

function takeIn(invoices: readonly BookedInvoice[], call: Call): number {
  const clients = customerClients(call);
  // Checked for the whole batch before the first row goes in. A total of 0 passes; null doesn't.
  const untold = invoices.find(({ total }) => total === null);
  if (untold) throw new Refusal(409, `Invoice ${untold.invoice_number ?? untold.qb_id} has no total in QuickBooks.`);
  linkSameInvoices(call);
  for (const invoice of invoices) addInvoice(invoice, clients.get(invoice.qb_customer_id)!, call);
  // Noted after the loop because numberFor reads this list: an id already on it may take the
  // number of a deleted invoice.
  noteImported(
    invoices.map(({ qb_id }) => qb_id),
    call,
  );
  return invoices.length;
}

/** An invoice as it is in QuickBooks. Its lines belong to no project, so that nobody can bill them again. */
function addInvoice(booked: BookedInvoice, { id: client_id }: ClientRow, call: Call): void {
  const { records, me } = call;
  const { qb_id, date, due_date, lines, status } = booked;
  // Callers come through takeIn, which has refused null. Lines of 1400 and 280 match a total of
  // 1680 and leave it unlocked; a total of 1700 would be locked.
  const total = booked.total!;
  // Settled before the push, or the row would find its own number taken.
  const invoice_id = numberFor(booked, call);
  records.invoices.push({
    ...BLANK_INVOICE,
    id: nextRowId(records),
    invoice_id,
    status: status === 'paid' ? 'paid' : 'sent',
    date,
    start_date: null,
    end_date: null,
    due_date,
    paid_at: status === 'paid' ? `${paidDay(booked, call)} 12:00:00` : null,
    created_at: `${date} 12:00:00`,
    client_id,
    to_client_id: client_id,
    from_company_id: me.company_id,
    total,
    // Taxes and discounts have no lines.
    total_locked: addAmounts(lines.map(({ amount }) => amount)) !== total,
    quickbooks_invoice_id: qb_id,
  });
  // Lines are filed under the number given here, which can differ from the one in QuickBooks, and
  // take the date of the invoice.
  for (const line of lines) newItem({ ...line, invoice_id, date }, records);
}

/** Its own number, unless another invoice has that or had it. */
function numberFor({ qb_id, invoice_number }: BookedInvoice, call: Call): InvoiceNumber {
  const { invoices, deletedInvoices } = call.records;
  // An invoice that was here before may have its old number back, though a deleted row holds it.
  // For a new one, numbers of deleted invoices count as taken. An empty or missing number leads to
  // nextNumber.
  const wasHere = connectedBooks(call).imported.includes(qb_id);
  const others = wasHere ? invoices : [...invoices, ...deletedInvoices];
  const isFree = invoice_number && !others.some(({ invoice_id }) => invoice_id === invoice_number);
  return isFree ? (invoice_number as InvoiceNumber) : nextNumber(call.records);
}

/** The day of the last payment. */
function paidDay({ qb_id, date }: BookedInvoice, call: Call): string {
  // Dates are compared as text, which works for year-month-day. The search starts from the
  // invoice's own date, so that is the answer without payments, or when they all came earlier.
  const payments = connectedBooks(call).payments.filter(({ qb_invoice_id }) => qb_invoice_id === qb_id);
  return payments.map((payment) => payment.date).reduce((last, day) => (day > last ? day : last), date);
}
