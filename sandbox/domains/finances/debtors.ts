import { counted } from '#core/lib/counted.ts';
import type { Debtor } from '#core/records/financeSignals.ts';
import type { Call } from '../../call.ts';
import { pastDue } from '../money/sums/openInvoices.ts';

/** Who owes money past its day, the largest sum first. */
export const debtors = (call: Call): Debtor[] =>
  pastDue(call).map(({ invoices, ...debt }) => ({
    ...debt,
    signal:
      invoices === 1
        ? `1 invoice, ${counted(debt.oldest_days, 'day')} past due`
        : `${invoices} invoices, the oldest ${counted(debt.oldest_days, 'day')} past due`,
  }));
