import { groupBy } from '#core/lib/groupBy.ts';
import { findForeignParts } from '#core/lib/invoices/findForeignParts.ts';
import { addAmounts, totalToDecimal } from '#core/lib/money.ts';
import type { ClientPayment, InvoicePayment } from '#core/records/invoice.ts';
import { type Call, found, invalid, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change } from '../../rows.ts';
import { day, dollars, line, readFields, text } from '../../sentFields.ts';
import type { ClientRow } from '../company/clientRecords.ts';
import { PAYMENT_FORM } from '../pay/paymentForm.ts';
import { companyPayments, inOrOut, paymentRecords } from './invoicePayments.ts';
import { clientOf } from './invoiceRecord.ts';
import { nextPaymentId } from './nextPaymentId.ts';
import type { ClientPaymentRow, InvoicePaymentRow } from './paymentRecords.ts';

type Reader = Pick<Call, 'records' | 'me'>;

/** Money from clients, spread over their invoices. */
export const clientPayments: Routes = {
  'GET client_payments': {
    for: 'owners',
    answer(call) {
      const parts = groupBy(paymentRecords(companyPayments(call), call), (part) => part.client_payment_id);
      return { client_payments: companyReceipts(call).map((row) => receiptRecord(row, parts.get(row.id) ?? [], call)) };
    },
  },

  // One that isn't saved yet has no parts.
  'GET applied_invoice_payments': {
    for: 'owners',
    answer(call) {
      const id = Number(call.sent.id);
      const parts = id === NEW ? [] : partsOf(ownReceipt(id, call), call);
      return { invoice_payments: paymentRecords(parts, call) };
    },
  },

  // The amount that is sent is what no invoice got: the whole is that with the parts that are named. A part that isn't
  // named stays, and what it took is free no more: another window may have applied it meanwhile.
  'POST client_payments': {
    for: 'owners',
    needs: ['id', 'client_id'],
    answer(call) {
      const { records, me, sent, clock } = call;
      const id = Number(sent.id);
      const former = id === NEW ? undefined : ownReceipt(id, call);
      const client = found(
        records.clients.find((row) => row.company_id === me.company_id && row.id === sent.client_id),
        'Client',
      );
      const parts = namedParts(former, call);
      if (former && former.client_id !== client.id)
        refuseForeignParts([...partsOf(former, call), ...parts], client, call);
      const { amount: free = 0, ...fields } = readFields(FORM, sent);
      const saved = {
        ...fields,
        client_id: client.id,
        amount: addAmounts([free, ...parts.map(({ amount }) => amount)]),
        is_of_invoice: false,
      };
      const receipt = former
        ? change(records.clientPayments, former, saved)
        : {
            ...{ type: null, check_no: null, fee: null, payment_date: null, payment_note: null },
            ...saved,
            id: nextPaymentId('clientPayments', records),
            company_id: me.company_id,
            company_user_id: me.id,
            created_at: serverTime(clock.now()),
          };
      if (!former) records.clientPayments.push(receipt);
      for (const part of parts) takeOver(part, receipt, call);
      return { new_client_payment: receiptRecord(receipt, paymentRecords(partsOf(receipt, call), call), call) };
    },
  },

  'DELETE delete/client_payments/<id>': {
    for: 'owners',
    answer(call) {
      const { records } = call;
      const receipt = ownReceipt(Number(call.path.id), call);
      records.invoicePayments = records.invoicePayments.filter((part) => part.client_payment_id !== receipt.id);
      records.clientPayments = records.clientPayments.filter((row) => row !== receipt);
      return {};
    },
  },
};

/** The id of one that isn't saved yet. */
const NEW = -1;

const FORM = {
  type: PAYMENT_FORM.type,
  check_no: line,
  amount: inOrOut,
  fee: (value: unknown) => dollars(value) || null,
  payment_date: day,
  payment_note: text,
};

export function companyReceipts({ records, me }: Reader): ClientPaymentRow[] {
  return records.clientPayments.filter((row) => row.company_id === me.company_id);
}

function ownReceipt(id: number, call: Reader): ClientPaymentRow {
  return found(
    companyReceipts(call).find((row) => row.id === id),
    'Payment',
  );
}

/** What invoices got of a payment. */
export const partsOf = ({ id }: ClientPaymentRow, { records }: Reader) =>
  records.invoicePayments.filter((part) => part.client_payment_id === id);

/** The parts that are to belong to a payment. Those of another one are refused, unless that came with its part alone. */
function namedParts(receipt: ClientPaymentRow | undefined, call: Call): InvoicePaymentRow[] {
  const ids = new Set([call.sent.applied_invoice_ids ?? []].flat().map(Number));
  const parts = companyPayments(call).filter(({ id }) => ids.has(id));
  if (parts.length < ids.size) throw new Refusal(409, 'A part of this payment was deleted meanwhile. Load it again.');
  const foreign = parts.find((part) => {
    const other = call.records.clientPayments.find((row) => row.id === part.client_payment_id);
    return other && other.id !== receipt?.id && !other.is_of_invoice;
  });
  if (!foreign) return parts;
  const sum = totalToDecimal(foreign.amount);
  throw new Refusal(409, `The ${sum} for invoice ${foreign.invoice_id} are a part of another payment.`);
}

/** The invoices of one client must not be paid by what another one has sent. */
function refuseForeignParts(parts: readonly InvoicePaymentRow[], client: ClientRow, call: Call): void {
  const foreign = findForeignParts(paymentRecords(parts, call), client);
  if (foreign) throw invalid({ client_id: [foreign] });
}

/** Makes a part one of this payment. What was written down with it alone goes, or its money would count twice. */
function takeOver(part: InvoicePaymentRow, { id }: ClientPaymentRow, { records }: Call): void {
  if (part.client_payment_id === id) return;
  records.clientPayments = records.clientPayments.filter((row) => row.id !== part.client_payment_id);
  change(records.invoicePayments, part, { client_payment_id: id });
}

function receiptRecord(row: ClientPaymentRow, parts: readonly InvoicePayment[], call: Reader): ClientPayment {
  const { company_id: _company, client_id, is_of_invoice: _isOfInvoice, ...receipt } = row;
  return {
    ...receipt,
    amount: row.amount.toFixed(2),
    client: clientOf({ to_client_id: client_id }, call.records),
    invoice_payments: parts,
    invoice_payments_sum_amount: addAmounts(parts.map(({ amount }) => amount)),
  };
}
