/*
 * Gives a report entry for each client who has invoices or who pays for a client with some, sorted
 * by name. The invoices are grouped by client once, and each group is then read three ways: as
 * totals by year for every status, as a list of single invoices, and as profits. The profits are
 * summed apart, since voided invoices count in the totals but not there.
 */
import { groupBy } from '#core/lib/groupBy.ts';
import { invoiceAmount } from '#core/lib/invoices/invoiceTotal.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { ClientInvoices } from '#core/records/invoiceReport.ts';
import type { Records } from '../../records.ts';
import { invoiceProfits } from './invoiceProfits.ts';
import type { InvoiceRow } from './invoiceRecords.ts';
import { totalsByYear, yearOf } from './totalsByYear.ts';

/**
 * What was billed for each client's work, by name. Who pays for others is among them even without invoices: their group
 * has this name.
 */
export function clientSummaries(invoices: readonly InvoiceRow[], records: Records): ClientInvoices[] {
  const byClient = groupBy(invoices, (row) => row.client_id);
  const profitOf = invoiceProfits(records);

  const billed = records.clients.filter(({ id }) => byClient.has(id));
  // If A has invoices and B pays for A, B's id is in this set. B then gets an entry even with no
  // group of its own, made from an empty list.
  const payers = new Set(billed.map((row) => row.billable_client_id));
  // The filter makes a new array, so sorting does not reorder the stored clients.
  return records.clients
    .filter(({ id }) => byClient.has(id) || payers.has(id))
    .sort((a, b) => a.name.localeCompare(b.name))
    .map(({ id, name, color, billable_client_id }) => {
      const own = byClient.get(id) ?? [];
      return {
        client: { id, name, color, billable_client_id },
        summary: {
          open: totalsByYear(own, 'open'),
          sent: totalsByYear(own, 'sent'),
          paid: totalsByYear(own, 'paid'),
          voided: totalsByYear(own, 'voided'),
        },
        details: own.map((row) => ({
          invoice_id: row.invoice_id,
          amount: invoiceAmount(row),
          status: row.status,
          date: row.date,
        })),
        profits: sumProfits(own, profitOf),
      };
    });
}

/** Voided invoices bring nothing, and their time is billed again. */
function sumProfits(rows: readonly InvoiceRow[], profitOf: (row: InvoiceRow) => number): ClientInvoices['profits'] {
  const billing = rows.filter(({ status }) => status !== 'voided');
  const sum = (its: readonly InvoiceRow[]) => addAmounts(its.map(profitOf));
  const byYear = Array.from(groupBy(billing, yearOf), ([year, its]) => [year, sum(its)]);
  // Profits of 100 and 50 in one year and 30 in the next give 180 under "all", 150 under the first
  // year and 30 under the second. A year with nothing but voided invoices has no key.
  return { all: sum(billing), ...Object.fromEntries(byYear) };
}
