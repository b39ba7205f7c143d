import { groupBy } from '#core/lib/groupBy.ts';
import { balance, invoiceAmount } from '#core/lib/invoices/invoiceTotal.ts';
import { addAmounts } from '#core/lib/money.ts';
import { addDays, daysBetween } from '../../../calendar.ts';
import type { Call } from '../../../call.ts';
import { companyToday } from '../../contracts/contracts.ts';
import { companyInvoices } from '../../invoices/invoiceRecord.ts';
import type { InvoiceRow } from '../../invoices/invoiceRecords.ts';
import { unappliedMoney } from './unappliedMoney.ts';

/** Days to pay an invoice that names none. */
const TERM = 30;

/** An invoice, and what is left to pay of it. */
interface OpenInvoice {
  readonly row: InvoiceRow;
  readonly left: number;
}

/** All that clients still have to pay something of, whenever that was billed. */
export function openInvoices(call: Pick<Call, 'records' | 'me'>): OpenInvoice[] {
  const payments = groupBy(call.records.invoicePayments, (payment) => payment.invoice_id);
  return companyInvoices(call)
    .filter(({ status }) => status === 'open' || status === 'sent')
    .map((row) => ({ row, left: balance(invoiceAmount(row), payments.get(row.invoice_id) ?? []).remaining }))
    .filter(({ left }) => left > 0);
}

export const sumOpen = (invoices: readonly OpenInvoice[]) => addAmounts(invoices.map(({ left }) => left));

/** The day until which an invoice is to be paid. */
export const dueDay = ({ due_date, date }: Pick<InvoiceRow, 'due_date' | 'date'>): string =>
  due_date?.slice(0, 10) ?? addDays(date, TERM);

/** The sent invoices whose day has passed, by their client, each with what is left to pay. */
export function overdueInvoices(call: Call) {
  const today = companyToday(call);
  const late = openInvoices(call).filter(({ row }) => row.status === 'sent' && dueDay(row) < today);
  return call.records.clients.flatMap(({ id, name }) => {
    const owed = late.filter(({ row }) => row.to_client_id === id);
    return owed.length > 0 ? [{ client: { id, name }, owed }] : [];
  });
}

/** What clients owe on invoices whose day has passed, the largest sum first, and what they have paid beside that. */
export function pastDue(call: Call) {
  const today = companyToday(call);
  const unappliedOf = unappliedMoney(call);
  return overdueInvoices(call)
    .map(({ client, owed }) => {
      const ages = owed.map(({ row }) => daysBetween(dueDay(row), today));
      const unapplied = unappliedOf(client.id);
      return {
        client,
        total_owed: sumOpen(owed),
        ...(unapplied > 0 && { unapplied }),
        oldest_days: Math.max(...ages),
        invoices: owed.length,
      };
    })
    .sort((a, b) => b.total_owed - a.total_owed);
}
