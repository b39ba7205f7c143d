/*
 * Lets anyone who has an invoice's link read it without signing in; the token in the path alone
 * picks the invoice. Both routes find the row through the same search, which turns voided invoices
 * away. The longer answer then adds payments, the billing company's account, the recipient and the
 * lines, each cut down to named fields. The token itself is made when an invoice is first shared.
 */
import { groupLines } from '#core/lib/invoices/groupLines.ts';
import type { Client } from '#core/records/client.ts';
import type { InvoiceLine, InvoicePayment } from '#core/records/invoice.ts';
import { type Call, Refusal, type Routes } from '../../call.ts';
import { newToken } from '../../passwords.ts';
import type { Records } from '../../records.ts';
import type { ClientRow } from '../company/clientRecords.ts';
import { accountOf } from './accountOf.ts';
import { changeInvoice } from './changeInvoice.ts';
import { invoiceLines } from './invoiceLines.ts';
import { writtenDates } from './invoiceRecord.ts';
import type { InvoiceRow } from './invoiceRecords.ts';
import type { InvoicePaymentRow } from './paymentRecords.ts';

/** Invoices for whoever has their link: to read, as they stand on paper. */
export const sharedInvoices: Routes = {
  'GET invoice_token/<token>': {
    for: 'everyone',
    answer: (call) => ({ invoice_id: sharedInvoice(call).invoice_id }),
  },

  'GET temporary_invoice/<token>': {
    for: 'everyone',
    answer(call) {
      const { records } = call;
      const row = sharedInvoice(call);
      const lines = invoiceLines(row.invoice_id, records);
      // Lines are matched as objects, not by id, so the groups and the answer below have to be
      // built from the same list.
      const agreed = new Set(groupLines(lines).contracts.flatMap((group) => group.lines));
      const payments = records.invoicePayments.filter((payment) => payment.invoice_id === row.invoice_id);
      return {
        invoice: { ...headOf(row), payments: payments.map(paymentOf) },
        account: accountOf(
          records.companies.find(({ id }) => id === row.from_company_id)!,
          records,
        ),
        client: recipientOf(records.clients.find(({ id }) => id === row.to_client_id)!),
        timers: lines.map((line) => (agreed.has(line) ? agreedLine(line) : printedLine(line))),
      };
    },
  },
};

/** The token of an invoice's public link, which it gets now unless it has one. */
export function shareInvoice(row: InvoiceRow, records: Records): string {
  // A token that exists is kept, so links that were given out earlier go on working.
  return row.share_token ?? changeInvoice(row, { share_token: newToken() }, records).share_token!;
}

/** Nobody should pay a voided invoice any more. */
function sharedInvoice({ records, path }: Call): InvoiceRow {
  // An invoice that was never shared has null here and must not match anything.
  const row = records.invoices.find(({ share_token }) => share_token !== null && share_token === path.token);
  // An unknown token and a voided invoice get the same answer, so the reader cannot tell which it
  // was.
  if (!row || row.status === 'voided') throw new Refusal(404, 'This invoice link is no longer available.');
  return row;
}

// What follows names each field that is given away, so that a new one stays inside.

const headOf = (row: InvoiceRow) => ({
  id: row.id,
  invoice_id: row.invoice_id,
  status: row.status,
  date: row.date,
  start_date: row.start_date,
  end_date: row.end_date,
  ...writtenDates(row),
  due_date: row.due_date,
  total: row.total,
  total_locked: row.total_locked,
  is_locked: true,
  service_fee_percent: row.service_fee_percent,
  service_fee_flat: row.service_fee_flat,
  service_fee_amount: row.service_fee_amount,
  display_mode: row.display_mode,
});

/**
 * The fee and the quickbooks_payment_id of a payment are not passed on.
 */
const paymentOf = ({
  id,
  invoice_id,
  amount,
  type,
  check_no,
  check_date,
}: InvoicePaymentRow): Partial<InvoicePayment> => ({
  id,
  invoice_id,
  amount,
  type,
  check_no,
  check_date,
});

/**
 * Gives only names and the postal address; the other fields of the client's row stay inside.
 */
const recipientOf = (client: ClientRow): Partial<Client> => ({
  id: client.id,
  name: client.name,
  legal_name: client.legal_name,
  representative_name: client.representative_name,
  address1: client.address1,
  city: client.city,
  state: client.state,
  zip: client.zip,
});

/**
 * Carries no contract fields; lines that a contract covers get those on top and lose their rate. A
 * missing time is sent as null, so the field is there either way.
 */
const printedLine = (line: InvoiceLine): Partial<InvoiceLine> => ({
  id: line.id,
  project_id: line.project_id,
  projectname: line.projectname,
  client_name: line.client_name,
  report_at: line.report_at,
  invoice_notes: line.invoice_notes,
  task_title: line.task_title,
  client_rate: line.client_rate,
  time: line.time ?? null,
  is_billable: line.is_billable,
});

/** One that a contract's price covers: what its hours would have cost doesn't matter. */
const agreedLine = (line: InvoiceLine): Partial<InvoiceLine> => ({
  ...printedLine(line),
  client_rate: null,
  contract_id: line.contract_id,
  contract_amount: line.contract_amount,
});
