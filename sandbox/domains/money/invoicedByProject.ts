import { groupLines } from '#core/lib/invoices/groupLines.ts';
import { invoiceAmount } from '#core/lib/invoices/invoiceTotal.ts';
import { lineAmount, lineHours } from '#core/lib/invoices/lineAmount.ts';
import { roundToCents } from '#core/lib/money.ts';
import type { Call } from '../../call.ts';
import type { Records } from '../../records.ts';
import { invoiceLines } from '../invoices/invoiceLines.ts';
import type { InvoiceRow } from '../invoices/invoiceRecords.ts';
import type { MoneyPeriod } from './moneyPeriod.ts';
import { invoicesIn } from './sums/clientMoney.ts';

/** Dollars by the id of the project that they are for, else of the client. */
type ByProject = ReadonlyMap<string, number>;

/** What the company's invoices of a period come to. */
export function invoicedByProject(period: MoneyPeriod, reader: Pick<Call, 'records' | 'me'>): ByProject {
  const sums = new Map<string, number>();
  for (const invoice of invoicesIn(period, reader)) {
    for (const [project, amount] of amountByProject(invoice, reader.records)) {
      sums.set(project, roundToCents((sums.get(project) ?? 0) + amount));
    }
  }
  return sums;
}

/** What the client pays for an invoice, agreed or counted, shared out to the cent by what its lines are worth. */
function amountByProject(invoice: InvoiceRow, records: Records): ByProject {
  const total = invoiceAmount(invoice);
  const worth = new Map<string, number>();
  const add = (project: string | null, amount: number) => {
    const id = project ?? invoice.client_id;
    worth.set(id, (worth.get(id) ?? 0) + amount);
  };
  const { projects, contracts } = groupLines(invoiceLines(invoice.invoice_id, records));
  for (const { lines, hours, amount } of contracts) {
    // What a contract brings in is shared out by the hours that went into each project.
    for (const line of lines) add(line.project_id, amount * (hours > 0 ? lineHours(line) / hours : 1 / lines.length));
  }
  for (const line of projects.flatMap((group) => group.lines)) {
    if (line.is_billable) add(line.project_id, lineAmount(line));
  }
  const whole = [...worth.values()].reduce((sum, amount) => sum + amount, 0);
  if (whole === 0) return new Map([[[...worth.keys()][0] ?? invoice.client_id, total]]);

  // Each gets what the sum up to it has grown by, so that no rounded cent is lost or counted twice.
  let [reached, given] = [0, 0];
  return new Map(
    [...worth].map(([project, part]) => {
      reached += part;
      const until = roundToCents((total * reached) / whole);
      const amount = roundToCents(until - given);
      given = until;
      return [project, amount];
    }),
  );
}
