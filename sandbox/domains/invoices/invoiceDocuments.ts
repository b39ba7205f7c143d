/*
 * Answers owners with one invoice in three forms: line by line, summed by task, and the time
 * behind one task's line. Each route gets its row from `numberedInvoice` and its lines from
 * `invoiceLines`, so the forms rest on the same data. The first two share a head of invoice,
 * account and client. Only the first adds what else the client owes and the commissions on its
 * contracts.
 */
import { groupLines } from '#core/lib/invoices/groupLines.ts';
import { balance, invoiceAmount } from '#core/lib/invoices/invoiceTotal.ts';
import { roundToCents } from '#core/lib/money.ts';
import type { Invoice } from '#core/records/invoice.ts';
import type { InvoiceAccount, InvoiceCommission } from '#core/records/invoiceReport.ts';
import { type Call, found, type Routes } from '../../call.ts';
import { clientRecord } from '../company/clients.ts';
import { toHours } from '../time/timerTerms.ts';
import { accountOf } from './accountOf.ts';
import { invoiceLines } from './invoiceLines.ts';
import { companyInvoices, invoiceRecord } from './invoiceRecord.ts';
import type { InvoiceRow } from './invoiceRecords.ts';
import { linesByTask } from './taskLines.ts';

/** Invoices as documents: what owners see and what stands on paper. */
export const invoiceDocuments: Routes = {
  'GET invoice/<number>': {
    for: 'owners',
    answer(call) {
      const row = numberedInvoice(call.path.number, call);
      return { ...headOf(row, call), timers: invoiceLines(row.invoice_id, call.records), ...besidesOf(row, call) };
    },
  },

  'GET task_invoice/<number>': {
    for: 'owners',
    answer(call) {
      const row = numberedInvoice(call.path.number, call);
      const head = headOf(row, call);
      // `timers` are the lines that stay by themselves, `tasks` the summed ones. Each of the
      // latter lands in exactly one of the two lists below.
      const { timers, tasks } = linesByTask(invoiceLines(row.invoice_id, call.records), call.records);
      return {
        ...head,
        task_invoice: head.invoice,
        timers,
        billable_task_timers: tasks.filter((line) => line.is_billable),
        not_billable_task_timers: tasks.filter((line) => !line.is_billable),
      };
    },
  },

  // The time behind a task's line, without what a contract's price covers.
  'GET invoice/<number>/task-timers/<taskId>': {
    for: 'owners',
    answer(call) {
      const { records, path } = call;
      const { invoice_id } = numberedInvoice(path.number, call);
      // Lines that stand apart in the view by task aren't part of a task's line, even if they name
      // the same task. Leaving them out here keeps this list in step with that view.
      const apart = new Set(linesByTask(invoiceLines(invoice_id, records), records).timers.map(({ id }) => id));
      const timers = records.timers.filter(
        (row) => row.invoice_id === invoice_id && row.task_id === path.taskId && !apart.has(row.id),
      );
      // A null `invoice_duration` falls back to the time worked, but a 0 stands, so time billed as
      // nothing isn't shown at full length. A worker who isn't found gets a null name.
      return {
        timers: timers.map((row) => ({
          id: row.id,
          report_at: row.report_at,
          user_name: records.companyUsers.find(({ id }) => id === row.company_user_id)?.name ?? null,
          notes: row.notes,
          duration_hours: toHours(row.duration),
          invoice_duration_hours: toHours(row.invoice_duration ?? row.duration),
        })),
      };
    },
  },
};

/** One of the company's own: others look like none. */
export function numberedInvoice(number: unknown, call: Pick<Call, 'records' | 'me'>): InvoiceRow {
  // The path's value is untyped and invoice numbers are text, hence the `String`. `found` deals
  // with a missing row, so callers use the result without a check.
  return found(
    companyInvoices(call).find((row) => row.invoice_id === String(number)),
    'Invoice',
  );
}

/**
 * The company is taken to exist, while a missing client ends the request through `found`.
 */
function headOf(row: InvoiceRow, call: Call): { invoice: Invoice; account: InvoiceAccount; client: object } {
  const { records } = call;
  const client = records.clients.find(({ id }) => id === row.to_client_id);
  return {
    invoice: invoiceRecord(row, call),
    account: accountOf(
      records.companies.find(({ id }) => id === row.from_company_id)!,
      records,
    ),
    client: clientRecord(found(client, 'Client'), call),
  };
}

/** What owners want to know beside an invoice: what else its client owes, and who earns a part of its contracts. */
function besidesOf(row: InvoiceRow, call: Call): object {
  // The invoice itself is left out by identity, which needs `companyInvoices` to give the same row
  // objects on each call. Paid and voided ones owe nothing and are skipped by status.
  const unpaid = companyInvoices(call).filter(
    (other) =>
      other !== row &&
      other.to_client_id === row.to_client_id &&
      ['open', 'sent'].includes(other.status) &&
      !isSettled(other, call.records),
  );
  return {
    unpaid_invoices: unpaid.map((other) => ({
      invoice_id: other.invoice_id,
      total: invoiceAmount(other),
      start_date: other.start_date,
      end_date: other.end_date,
      status: other.status,
      note: other.note,
    })),
    contract_invoices: commissionsOf(row, call),
  };
}

/** A draft that comes to nothing yet isn't. */
function isSettled(row: InvoiceRow, { invoicePayments }: Call['records']): boolean {
  const payments = invoicePayments.filter((payment) => payment.invoice_id === row.invoice_id);
  // With an amount of 0 and no payments nothing remains either, so the remainder alone would call
  // an empty draft settled. An invoice of 500 with 500 paid is settled, and so is an overpaid one.
  return payments.length > 0 && balance(invoiceAmount(row), payments).remaining <= 0;
}

/** By the id of each contract whose price the invoice bills. */
function commissionsOf(row: InvoiceRow, { records }: Call): Readonly<Record<string, InvoiceCommission>> {
  const { contracts } = groupLines(invoiceLines(row.invoice_id, records));
  return Object.fromEntries(
    contracts.flatMap(({ contractId, amount }) => {
      const contract = records.contracts.find(({ id }) => id === contractId);
      // A contract that is gone, or has a percentage of null or 0, gets no entry at all rather
      // than one of zero.
      if (!contract?.commission_percent) return [];
      const { commission_percent, commission_recipient_name } = contract;
      // A price of 1800 at 10 percent gives 180.
      const commission_amount = roundToCents((amount * commission_percent) / 100);
      return [[contractId, { commission_percent, commission_recipient_name, commission_amount }]];
    }),
  );
}
