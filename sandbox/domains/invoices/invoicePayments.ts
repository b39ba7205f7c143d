/*
 * Keeps two records of the same money in step: the payment on an invoice, and the client's payment
 * that it points to by id. The sent fields are read and checked once, then translated for the
 * client's side. On a change or deletion, ownReceipt decides whether the linked client payment may
 * be touched too. Payments are found through the company's invoices, so an owner can't reach those
 * of another company.
 */
import type { InvoicePayment } from '#core/records/invoice.ts';
import { type Call, found, invalid, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change } from '../../rows.ts';
import { day, dollars, line, readFields, text } from '../../sentFields.ts';
import { todayOf } from '../../zones.ts';
import { PAYMENT_FORM } from '../pay/paymentForm.ts';
import { numberedInvoice } from './invoiceDocuments.ts';
import { clientOf, companyInvoices } from './invoiceRecord.ts';
import { nextPaymentId } from './nextPaymentId.ts';
import type { ClientPaymentRow, InvoicePaymentRow } from './paymentRecords.ts';

/** Money that invoices received. */
export const invoicePayments: Routes = {
  // Money that came in for this invoice alone is a payment of its client, too.
  'POST invoice_payments': {
    for: 'owners',
    needs: ['invoice_id', 'amount'],
    answer(call) {
      const { records, me, clock } = call;
      const { invoice_id, to_client_id } = numberedInvoice(call.sent.invoice_id, call);
      // Shared by both rows, so they name the same person and the same moment.
      const made = { company_user_id: me.id, created_at: serverTime(clock.now()) };
      // This throws on bad input before anything is stored, so a refused payment leaves neither
      // row behind.
      const fields = fieldsOf(call);
      const receipt: ClientPaymentRow = {
        id: nextPaymentId('clientPayments', records),
        company_id: me.company_id,
        client_id: to_client_id,
        ...made,
        ...receiptOf(fields, call),
        is_of_invoice: true,
      };
      const payment: InvoicePaymentRow = {
        id: nextPaymentId('invoicePayments', records),
        invoice_id,
        ...made,
        ...fields,
        client_payment_id: receipt.id,
      };
      // Both rows are complete before either is stored, and the payment already carries the
      // receipt's id.
      records.clientPayments.push(receipt);
      records.invoicePayments.push(payment);
      return { invoice_payments: paymentRecord(payment, call) };
    },
  },

  'PUT invoice_payments/update/<id>': {
    for: 'owners',
    needs: ['amount'],
    answer(call) {
      const { records } = call;
      const former = ownPayment(call);
      // The invoice isn't among the fields read, so a payment stays on its invoice whatever number
      // is sent.
      const payment = change(records.invoicePayments, former, fieldsOf(call, former));
      const receipt = ownReceipt(payment, call);
      const { amount } = payment;
      // A receipt made with the payment takes over all its fields. One that was recorded by itself
      // takes only the amount and keeps its own type, date and note.
      if (receipt)
        change(records.clientPayments, receipt, receipt.is_of_invoice ? receiptOf(payment, call) : { amount });
      return { invoice_payments: paymentRecord(payment, call) };
    },
  },

  'DELETE invoice_payments/<id>': {
    for: 'owners',
    answer(call) {
      const { records } = call;
      const payment = ownPayment(call);
      const receipt = ownReceipt(payment, call);
      records.invoicePayments = records.invoicePayments.filter((row) => row !== payment);
      // Without a receipt to remove, this compares with undefined and keeps every row.
      records.clientPayments = records.clientPayments.filter((row) => row !== receipt);
      return {};
    },
  },
};

type Fields = Pick<InvoicePaymentRow, 'type' | 'check_no' | 'amount' | 'fee' | 'check_date' | 'note'>;

const FORM = { type: PAYMENT_FORM.type, check_no: line, amount: inOrOut, fee: dollars, check_date: day, note: text };

function fieldsOf({ sent }: Pick<Call, 'sent'>, former?: InvoicePaymentRow): Fields {
  // A missing amount becomes 0 and is refused like a typed one, and a fee of 0 is stored as null.
  // A note that isn't sent keeps its former text, while a missing type, check number or date is
  // cleared.
  const { type = null, check_no = null, amount = 0, fee, check_date = null, note } = readFields(FORM, sent);
  if (amount === 0) throw invalid({ amount: ['Enter an amount other than 0.'] });
  return { type, check_no, amount, fee: fee || null, check_date, note: note ?? former?.note ?? null };
}

/** Dollars that came in, or went back with a minus. */
export function inOrOut(value: unknown): number {
  // The minus is taken off before the rest is read as dollars: "-70" gives -70. "-0" gives -0,
  // which still equals 0 and is refused by fieldsOf.
  const typed = String(value);
  return typed.startsWith('-') ? -dollars(typed.slice(1)) : dollars(value);
}

/**
 * The client's side uses other names for the date and the note, and needs a date: without a check
 * date it takes today.
 */
const receiptOf = ({ type, check_no, amount, fee, check_date, note }: Fields, call: Call) => ({
  type,
  check_no,
  amount,
  fee,
  payment_date: check_date ?? todayOf(call),
  payment_note: note,
});

/**
 * The payment of the client that was written down with this one. Money that went back has no other place to be corrected,
 * unless it is one of several parts.
 */
function ownReceipt(
  { id, client_payment_id }: InvoicePaymentRow,
  { records }: Pick<Call, 'records'>,
): ClientPaymentRow | undefined {
  const receipt = records.clientPayments.find((row) => row.id === client_payment_id);
  // A receipt of -70 with one part is corrected along with it. Split into -30 and -40, it stays as
  // it is, because one part can't speak for the whole. The same goes for a positive receipt that
  // wasn't made with its payment.
  const hasOthers = records.invoicePayments.some((row) => row.client_payment_id === client_payment_id && row.id !== id);
  return receipt?.is_of_invoice || (receipt && receipt.amount < 0 && !hasOthers) ? receipt : undefined;
}

/** What the company's invoices received. */
export function companyPayments(call: Pick<Call, 'records' | 'me'>): InvoicePaymentRow[] {
  // A payment is tied to a company only through its invoice, so the company's invoice numbers pick
  // out its payments.
  const numbers = new Set(companyInvoices(call).map(({ invoice_id }) => invoice_id));
  return call.records.invoicePayments.filter((row) => numbers.has(row.invoice_id));
}

function ownPayment(call: Call): InvoicePaymentRow {
  // The id in the path is text. One that is no number becomes NaN and matches nothing, so it ends
  // like a payment of another company: not found.
  return found(
    companyPayments(call).find((row) => row.id === Number(call.path.id)),
    'Payment',
  );
}

const paymentRecord = (payment: InvoicePaymentRow, call: Call) => paymentRecords([payment], call)[0]!;

/** Payments as answers carry them. */
export function paymentRecords(
  payments: readonly InvoicePaymentRow[],
  { records }: Pick<Call, 'records'>,
): InvoicePayment[] {
  // Indexed once for all payments. Each payment's invoice must still be among the records, or
  // reading its status below throws; whoever removes an invoice has to keep to that.
  const invoices = new Map(records.invoices.map((row) => [row.invoice_id, row]));
  return payments.map((payment) => {
    const invoice = invoices.get(payment.invoice_id)!;
    const { invoice_id, status } = invoice;
    return { ...payment, client: clientOf(invoice, records), invoice: { invoice_id, status } };
  });
}
