/*
 * Boils down what the server tells of a client to the figures of one year, or of all years
 * together. The totals by status come one per year and are added up by `sumYears`, while the
 * profit is looked up and the single invoices are picked by date.
 */
import { addAmounts } from '#core/lib/money.ts';
import type { InvoiceStatus } from '#core/records/invoice.ts';
import type { ClientInvoices, YearTotal } from '#core/records/invoiceReport.ts';

/** "all", or a year. */
export type ChosenYear = 'all' | number;

interface StatusFigures {
  readonly count: number;
  readonly amount: number;
}

/** What a client was billed in the chosen year. */
export interface YearFigures extends Readonly<Record<InvoiceStatus, StatusFigures>> {
  /**
   * Below 0 for a loss, and 0 also when nothing is given for the year.
   */
  readonly profit: number;
  /**
   * When this is empty, `summaryLines` gives the client no row.
   */
  readonly invoices: ClientInvoices['details'];
}

/**
 * The profits have an entry "all" of their own, so nothing is added there. For 2026 an invoice
 * dated 2026-05-01 is kept by the start of its date; one without a date counts only under "all".
 */
export function yearFigures({ summary, details, profits }: ClientInvoices, year: ChosenYear): YearFigures {
  return {
    open: sumYears(summary.open, year),
    sent: sumYears(summary.sent, year),
    paid: sumYears(summary.paid, year),
    voided: sumYears(summary.voided, year),
    profit: profits[year] ?? 0,
    invoices: year === 'all' ? details : details.filter(({ date }) => date?.startsWith(`${year}`)),
  };
}

/**
 * With 2 for 100.5 in 2026 and 1 for 50 in 2025, "all" gives 3 and 150.5, and 2024 gives 0 and 0.
 */
function sumYears(totals: readonly YearTotal[], year: ChosenYear): StatusFigures {
  const chosen = totals.filter((total) => year === 'all' || total.year === year);
  return {
    count: chosen.reduce((sum, { count }) => sum + count, 0),
    amount: addAmounts(chosen.map(({ total_amount }) => total_amount)),
  };
}
