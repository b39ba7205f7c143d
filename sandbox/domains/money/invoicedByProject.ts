import { roundToCents } from '#core/lib/money.ts';
import type { Call } from '../../call.ts';
import type { Records } from '../../records.ts';
import type { InvoiceRow } from './invoiceRecords.ts';
import { chargesFor, invoiceLines } from './invoices.ts';
import type { MoneyPeriod } from './moneyPeriod.ts';

/** Dollars by the id of the project that they are for; under null what belongs to none. */
type ByProject = ReadonlyMap<string | null, number>;

/** What the company's invoices of a period come to, the voided ones left out. */
export function invoicedByProject(period: MoneyPeriod, { records, me }: Pick<Call, 'records' | 'me'>): ByProject {
  const sums = new Map<string | null, number>();
  for (const invoice of records.invoices) {
    if (invoice.from_company_id !== me.company_id || invoice.status === 'voided') continue;
    if (!period.hasDay(invoice.date)) continue;
    for (const [project, amount] of totalByProject(invoice, records)) {
      sums.set(project, roundToCents((sums.get(project) ?? 0) + amount));
    }
  }
  return sums;
}

/** An invoice's total, agreed or counted, shared out to the cent by what its lines are worth. */
function totalByProject({ invoice_id, total }: InvoiceRow, records: Records): ByProject {
  const worth = new Map<string | null, number>();
  for (const { cents, lines } of chargesFor(invoiceLines(invoice_id, records))) {
    const hours = lines.reduce((sum, line) => sum + line.invoice_time_rounded, 0);
    for (const { project_id, invoice_time_rounded } of lines) {
      const part = hours > 0 ? invoice_time_rounded / hours : 1 / lines.length;
      worth.set(project_id, (worth.get(project_id) ?? 0) + cents * part);
    }
  }
  const whole = [...worth.values()].reduce((sum, cents) => sum + cents, 0);
  if (whole === 0) return new Map([[[...worth.keys()][0] ?? null, total]]);

  // Each gets what the sum up to it has grown by, so that no rounded cent is lost or counted twice.
  let [reached, given] = [0, 0];
  return new Map(
    [...worth].map(([project, cents]) => {
      reached += cents;
      const until = roundToCents((total * reached) / whole);
      const amount = roundToCents(until - given);
      given = until;
      return [project, amount];
    }),
  );
}
