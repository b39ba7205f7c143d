import { followsLines } from '#core/lib/invoices/invoiceTotal.ts';
import type { InvoiceRowId } from '#core/records/invoice.ts';
import { type Call, found, invalid, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { amount, day, dollars, isYes, oneOf, readFields, required, text } from '../../sentFields.ts';
import { removeChat } from '../chat/removeChat.ts';
import { billedOn, giveBack } from './billed.ts';
import { changeInvoice, followLines } from './changeInvoice.ts';
import { companyInvoices, invoiceRecord } from './invoiceRecord.ts';
import type { InvoiceRow } from './invoiceRecords.ts';
import { saveLine } from './saveLine.ts';
import { unlocked } from './unlocked.ts';

const FIELDS = {
  status: oneOf('open', 'sent', 'paid', 'voided'),
  date: (value: unknown) => required(day(value)),
  start_date: day,
  end_date: day,
  total: dollars,
  total_locked: isYes,
  service_fee_percent: (value: unknown) => amount(value) || null,
  service_fee_flat: (value: unknown) => dollars(value) || null,
  service_fee_amount: (value: unknown) => dollars(value) || null,
};

/** A lock keeps the document as it is. Its invoice can still be paid or voided, and its total compared with its lines. */
const DESPITE_LOCK = ['status', 'total_locked'];

/** What owners change of an invoice: its lines, its status, its dates and its total. */
export const invoiceChanges: Routes = {
  'POST invoice-timer/<lineId>/save': {
    for: 'owners',
    answer(call) {
      saveLine(Number(call.path.lineId), call);
      return {};
    },
  },

  'PUT invoices/<id>': {
    for: 'owners',
    answer(call) {
      const row = ownInvoice(call);
      const { service_fee_amount = null, ...fields } = readFields(FIELDS, call.sent);
      if ((fields.service_fee_percent ?? 0) >= 100) {
        throw invalid({ service_fee_percent: ['The fee must be below 100 %.'] });
      }
      if (Object.keys(fields).some((field) => !DESPITE_LOCK.includes(field))) unlocked(row);
      if (row.former_lines && (fields.status ?? 'voided') !== 'voided') {
        throw new Refusal(
          409,
          `What invoice ${row.invoice_id} billed was changed, deleted or billed again since. It stays voided.`,
        );
      }
      // What somebody has typed is what the client pays: a fee counted from the rounded total can be a cent off. It comes
      // back with a former status, too.
      const isOwnTotal = (fields.total_locked || fields.status) && fields.total !== undefined;
      const changes = {
        ...fields,
        ...(isOwnTotal && 'service_fee_amount' in call.sent && { service_fee_amount }),
        ...dueDate(row, fields),
        ...paidAt(row, fields, call),
      };
      changeInvoice(row, changes, call.records);
      // Open again, or no longer agreed on: from now on it comes to what its lines do.
      if (fields.total === undefined && !followsLines(row)) followLines(row.invoice_id, call.records);
      return { invoices: invoiceRecord(ownInvoice(call), call) };
    },
  },

  'PATCH invoices/<id>': {
    for: 'owners',
    answer(call) {
      const { attribute, value } = call.sent;
      if (attribute !== 'note') throw invalid({ attribute: ['Only the note can be set.'] });
      return { invoices: invoiceRecord(changeInvoice(ownInvoice(call), { note: text(value) }, call.records), call) };
    },
  },

  'PUT invoice/<id>/sync-total': {
    for: 'owners',
    needs: ['total'],
    answer(call) {
      const { total = 0 } = readFields({ total: dollars }, call.sent);
      changeInvoice(ownInvoice(call), { total }, call.records);
      return {};
    },
  },

  'PUT invoice_lock/<id>/<flag>': {
    for: 'owners',
    answer(call) {
      const row = ownInvoice(call);
      const is_locked = isYes(call.path.flag);
      if (row.former_lines && !is_locked) {
        throw new Refusal(
          409,
          `What invoice ${row.invoice_id} billed was changed, deleted or billed again since. It stays locked.`,
        );
      }
      changeInvoice(row, { is_locked }, call.records);
      followLines(row.invoice_id, call.records); // it may have been opened while it was locked
      return {};
    },
  },

  // Keeps how the invoice is shown.
  'POST invoice/<id>/save': {
    for: 'owners',
    needs: ['display_mode'],
    answer(call) {
      const fields = readFields({ display_mode: oneOf('timer', 'task') }, call.sent);
      changeInvoice(ownInvoice(call), fields, call.records);
      return {};
    },
  },

  'DELETE invoices/<id>': {
    for: 'owners',
    answer(call) {
      const { records } = call;
      const row = ownInvoice(call);
      if (!row.former_lines) unlocked(row);
      if (records.invoicePayments.some((payment) => payment.invoice_id === row.invoice_id)) {
        throw new Refusal(409, `Invoice ${row.invoice_id} has payments. Delete them first, or void the invoice.`);
      }
      giveBack(billedOn(row, call), call);
      records.invoices = records.invoices.filter(({ id }) => id !== row.id);
      records.deletedInvoices.push({ id: row.id, invoice_id: row.invoice_id });
      removeChat('invoice', row.invoice_id, records);
      return {};
    },
  },
};

/** One of the company's, by its row id: others look like none. */
function ownInvoice(call: Call): InvoiceRow {
  return found(
    companyInvoices(call).find((row) => row.id === (Number(call.path.id) as InvoiceRowId)),
    'Invoice',
  );
}

/** The client keeps as many days to pay. */
function dueDate({ date, due_date }: InvoiceRow, { date: next }: Partial<InvoiceRow>): Partial<InvoiceRow> {
  if (!due_date || !next || next === date) return {};
  const due = new Date(Date.parse(due_date) + Date.parse(next) - Date.parse(date));
  return { due_date: due.toISOString().slice(0, 10) };
}

function paidAt(row: InvoiceRow, { status = row.status }: Partial<InvoiceRow>, { clock }: Call): Partial<InvoiceRow> {
  if ((status === 'paid') === (row.paid_at !== null)) return {};
  return { paid_at: status === 'paid' ? serverTime(clock.now()) : null };
}
