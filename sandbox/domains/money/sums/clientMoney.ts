import { invoiceAmount } from '#core/lib/invoices/invoiceTotal.ts';
import { lineAmount } from '#core/lib/invoices/lineAmount.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { InvoiceStatus } from '#core/records/invoice.ts';
import type { Call } from '../../../call.ts';
import { dayIn } from '../../../zones.ts';
import { companyReceipts } from '../../invoices/clientPayments.ts';
import { companyInvoices } from '../../invoices/invoiceRecord.ts';
import type { InvoiceRow } from '../../invoices/invoiceRecords.ts';
import { invoiceOf } from '../../time/fixedTime.ts';
import type { TimerRow } from '../../time/timerRecords.ts';
import { timerTerms, toHours } from '../../time/timerTerms.ts';
import { type MoneyPeriod, moneyZone } from '../moneyPeriod.ts';

type Reader = Pick<Call, 'records' | 'me'>;

/** Whether no invoice bills a timer yet. */
export const isWaiting = (reader: Reader) => (row: TimerRow) => !invoiceOf(row, reader);

/** What time is worth to clients, by the hour: also that which a contract covers with one price. */
export function timeValue(timers: readonly TimerRow[], { records }: Pick<Call, 'records'>): number {
  return addAmounts(
    timers.map((row) => {
      const time = toHours(row.invoice_duration ?? row.duration);
      return lineAmount({ client_rate: row.client_rate ?? timerTerms(row, records).clientRate ?? 0, time });
    }),
  );
}

/** The invoices of a period, by their date: all but the voided ones, unless told. */
export function invoicesIn(
  period: Pick<MoneyPeriod, 'hasDay'>,
  reader: Reader,
  statuses: readonly InvoiceStatus[] = ['open', 'sent', 'paid'],
): InvoiceRow[] {
  return companyInvoices(reader).filter((row) => statuses.includes(row.status) && period.hasDay(row.date));
}

/** What clients pay for invoices, with the fees on them. */
export const sumInvoices = (invoices: readonly InvoiceRow[]) => addAmounts(invoices.map(invoiceAmount));

/** What clients paid in a period, less what went back to them. */
export function collectedIn(period: Pick<MoneyPeriod, 'hasDay'>, reader: Reader): number {
  const zone = moneyZone(reader);
  return addAmounts(
    companyReceipts(reader)
      .filter(({ payment_date, created_at }) => period.hasDay(payment_date ?? dayIn(zone, created_at)))
      .map(({ amount }) => amount),
  );
}
