import { groupBy } from '#core/lib/groupBy.ts';
import type { InvoiceStatus } from '#core/records/invoice.ts';
import type { YearTotal } from '#core/records/invoiceReport.ts';
import { sumInvoices } from '../money/sums/clientMoney.ts';
import type { InvoiceRow } from './invoiceRecords.ts';

/** An invoice counts for the year of its date, whenever the work was done. */
export const yearOf = ({ date }: Pick<InvoiceRow, 'date'>) => Number(date.slice(0, 4));

/** The years that have invoices, newest first. */
export const invoiceYears = (rows: readonly InvoiceRow[]) =>
  [...new Set(rows.map(yearOf))].sort((a, b) => b - a).map((year) => ({ year }));

/** How many invoices each year has in a status, and what clients pay for them. */
export function totalsByYear(rows: readonly InvoiceRow[], status: InvoiceStatus): YearTotal[] {
  const years = groupBy(
    rows.filter((row) => row.status === status),
    yearOf,
  );
  return Array.from(years, ([year, its]) => ({
    year,
    count: its.length,
    total_amount: sumInvoices(its),
  }));
}
