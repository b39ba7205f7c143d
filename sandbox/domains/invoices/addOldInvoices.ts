/*
 * Fills the records with made-up invoices of past months, together with their items and payments.
 * All values follow from the index of an invoice, so the same records, count and days give the
 * same result. The invoices are stored first, then each gets one item, and at last the paid ones
 * and some of the sent ones get a receipt and a payment that points to it. The records must
 * already hold an invoice and a client payment, from which company and user are taken.
 */
import { invoiceAmount, serviceFee } from '#core/lib/invoices/invoiceTotal.ts';
import type { InvoiceNumber, InvoiceRowId, InvoiceStatus, PaymentMethod } from '#core/records/invoice.ts';
import type { Days } from '../../daysFrom.ts';
import type { Records } from '../../records.ts';
import { nextId } from '../../rows.ts';
import { BLANK_INVOICE } from './blankInvoice.ts';
import type { InvoiceRow } from './invoiceRecords.ts';
import { newItem } from './newItem.ts';
import { nextNumber, nextRowId } from './nextNumber.ts';
import type { ClientPaymentRow, InvoicePaymentRow } from './paymentRecords.ts';

/** Over so many months they are spread; what came later is the demo's own. */
const MONTHS = 60;
const LAST_MONTH = -3;

const WORK = ['Website care', 'Design of the new pages', 'Photographs and texts', 'Online shop', 'Newsletter'];
const NOTES = ['Sent again, no answer yet', 'Wants one invoice for each quarter', 'Ask for the purchase order first'];
const METHODS: readonly PaymentMethod[] = ['check', 'ach', 'zelle', 'check', 'wise'];

/** Adds invoices of earlier years until there are so many, the oldest first. Most are paid, some have a fee or a note. */
export function addOldInvoices(records: Records, count: number, days: Days): void {
  // With enough invoices this is 0, and nothing is added below.
  const missing = Math.max(0, count - records.invoices.length);
  const { from_company_id } = records.invoices[0]!;
  const projects = records.projects.filter((row) => row.owner_company_id === from_company_id && !row.deleted_at);
  // Only clients with a project of the company, because each item needs a project later on.
  const clients = records.clients.filter(({ id }) => projects.some((row) => row.client_id === id));
  // Read once and counted up by index: the new rows aren't in the records until all are made, so
  // asking again would give the same numbers.
  const [firstRow, firstNumber] = [nextRowId(records), Number(nextNumber(records))];
  const added = Array.from({ length: missing }, (_, index): InvoiceRow => {
    // Runs from month -62 to -3. With 120 missing, each month gets two: index 0 and 1 fall in -62,
    // index 118 and 119 in -3.
    const month = LAST_MONTH + 1 - MONTHS + Math.floor((index * MONTHS) / missing);
    const { id: client_id, billable_client_id } = clients[index % clients.length]!;
    // Index 0 gives 120, index 1 gives 120 + 37 * 35.5 = 1433.5. The amounts repeat after 90
    // invoices.
    const total = 120 + ((index * 37) % 90) * 35.5;
    const fee = { service_fee_percent: index % 9 === 4 ? 3 : null, service_fee_flat: null };
    const status = statusOf(index, month);
    // The day of payment lies between 5 and 28, so it exists in every month.
    return {
      ...BLANK_INVOICE,
      id: (firstRow + index) as InvoiceRowId,
      invoice_id: String(firstNumber + index) as InvoiceNumber,
      status,
      date: days.inMonth(month + 1, 2),
      start_date: days.inMonth(month, 1),
      end_date: days.inMonth(month + 1, 0),
      due_date: days.inMonth(month + 2, 2),
      paid_at: status === 'paid' ? days.on(days.inMonth(month + 1, 5 + (index % 24)), '15:40') : null,
      created_at: days.on(days.inMonth(month + 1, 2), '08:00'),
      client_id,
      to_client_id: billable_client_id ?? client_id,
      from_company_id,
      total,
      ...fee,
      service_fee_amount: serviceFee(total, fee) || null,
      note: index % 11 === 0 ? NOTES[index % NOTES.length]! : null,
    };
  });
  records.invoices = [...records.invoices, ...added];
  for (const [index, { invoice_id, client_id, total, end_date }] of added.entries()) {
    // Can't fail, since the clients were chosen by these very projects.
    const project_id = projects.find((row) => row.client_id === client_id)!.id;
    newItem(
      { invoice_id, project_id, description: WORK[index % WORK.length]!, amount: total, date: end_date! },
      records,
    );
  }
  addPayments(added, records);
}

/** Old ones are settled, but for a few that nobody has paid. */
function statusOf(index: number, month: number): InvoiceStatus {
  if (index % 29 === 7) return 'voided';
  // Months before -5 are paid, or sent for index 5, 28, 51 and so on. Only the months from -5 to
  // -3 can have open ones.
  if (month < LAST_MONTH - 2) return index % 23 === 5 ? 'sent' : 'paid';
  return (['paid', 'sent', 'open'] as const)[index % 3]!;
}

/** Pays what is paid, and the half of some that wait. */
function addPayments(invoices: readonly InvoiceRow[], records: Records): void {
  const { clientPayments, invoicePayments } = records;
  // Taken before the pushes below; the index then keeps both series of ids without gaps.
  const [firstReceipt, firstPart] = [nextId(clientPayments), nextId(invoicePayments)];
  const { company_user_id } = clientPayments[0]!;
  const isPaid = ({ status, id }: InvoiceRow) => status === 'paid' || (status === 'sent' && id % 2 === 0);
  for (const [index, row] of invoices.filter(isPaid).entries()) {
    // A sent invoice has no day of payment, so its part payment is dated on the day it was due.
    const created_at = row.paid_at ?? `${row.due_date!} 15:40:00`;
    const date = created_at.slice(0, 10);
    const type = METHODS[index % METHODS.length]!;
    // Half is rounded down to whole units: 1433.5 gives 716.
    const amount = row.status === 'paid' ? invoiceAmount(row) : Math.floor(invoiceAmount(row) / 2);
    // The first payment is check 20000, the second has the number ACH-60001.
    const check_no = type === 'check' ? String(20_000 + index) : `${type.toUpperCase()}-${60_000 + index}`;
    const paid = { amount, type, check_no, fee: null, company_user_id, created_at };
    const receipt: ClientPaymentRow = {
      ...paid,
      id: firstReceipt + index,
      company_id: row.from_company_id,
      client_id: row.to_client_id,
      payment_date: date,
      payment_note: null,
      is_of_invoice: true,
    };
    const part: InvoicePaymentRow = {
      ...paid,
      id: firstPart + index,
      invoice_id: row.invoice_id,
      check_date: date,
      note: null,
      client_payment_id: receipt.id,
    };
    clientPayments.push(receipt);
    invoicePayments.push(part);
  }
}
