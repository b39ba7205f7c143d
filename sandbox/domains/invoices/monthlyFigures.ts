import { groupBy } from '#core/lib/groupBy.ts';
import type { InvoiceGraph } from '#core/records/invoiceReport.ts';
import type { Call } from '../../call.ts';
import { dayIn } from '../../zones.ts';
import { ALWAYS, moneyZone } from '../money/moneyPeriod.ts';
import { invoicesIn, sumInvoices } from '../money/sums/clientMoney.ts';
import { workByMonth } from '../money/sums/workByMonth.ts';
import { payableTime } from '../money/sums/workerPay.ts';
import { payFor } from '../pay/payFor.ts';
import type { InvoiceRow } from './invoiceRecords.ts';

/**
 * What was billed, earned by workers and not billed yet, month by month. An invoice counts for the month of its date, as
 * in the list and the summary, and the voided ones for none. Work counts for the month in which it was done, as in the
 * reports of profit and pay. A month counts whole, whichever of its days the period begins or ends with.
 */
export function monthlyFigures([start, end]: readonly [string, string], call: Call): InvoiceGraph {
  const [first, last] = [start.slice(0, 7), end.slice(0, 7)];
  const inPeriod = <Item>(items: readonly Item[], monthOf: (item: Item) => string) =>
    [...groupBy(items, monthOf)].filter(([month]) => month >= first && month <= last);

  const billed = (rows: readonly InvoiceRow[]) =>
    Object.fromEntries(inPeriod(rows, ({ date }) => date.slice(0, 7)).map(([month, its]) => [month, sumInvoices(its)]));
  const invoices = invoicesIn(ALWAYS, call);
  const zone = moneyZone(call);
  const worked = inPeriod(payableTime(call), (row) => dayIn(zone, row.report_at).slice(0, 7));
  return {
    labor_cost: Object.fromEntries(worked.map(([month, its]) => [month, payFor(its, call.records)])),
    paid_billable: billed(invoices.filter(({ status }) => status === 'paid')),
    total_billable: billed(invoices),
    non_invoiced_amounts: Object.fromEntries(
      [...workByMonth(first, call)].flatMap(([month, { total }]) => (month <= last ? [[month, total]] : [])),
    ),
  };
}
