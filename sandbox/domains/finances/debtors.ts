/*
 * Turns each past-due debt into a row with a one-line signal, in the order that pastDue gives.
 */
import { counted } from '#core/lib/counted.ts';
import { totalToDecimal } from '#core/lib/money.ts';
import type { Debtor } from '#core/records/financeSignals.ts';
import type { Call } from '../../call.ts';
import { pastDue } from '../money/sums/openInvoices.ts';

/** Who owes money past its day, the largest sum first. */
export const debtors = (call: Call): Debtor[] =>
  pastDue(call).map(({ invoices, unapplied, ...debt }) => {
    const age = `${counted(debt.oldest_days, 'day')} past due`;
    const late = invoices === 1 ? `1 invoice, ${age}` : `${invoices} invoices, the oldest ${age}`;
    // Money not applied yet is mentioned only when there is some; it is not subtracted here.
    return { ...debt, signal: unapplied ? `${late} · ${totalToDecimal(unapplied)} not applied yet` : late };
  });
