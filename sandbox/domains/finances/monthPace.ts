/*
 * Sums sent and paid invoices of the asked month, the one before and the one a year earlier. The
 * asked month is then stretched from its elapsed days to its full length, and both changes compare
 * that projection, not the bare sum.
 */
import { roundToCents } from '#core/lib/money.ts';
import { readDay } from '#core/lib/time.ts';
import type { BilledMonth, MonthPace } from '#core/records/finances.ts';
import { addMonths } from '../../calendar.ts';
import type { Call } from '../../call.ts';
import { companyToday } from '../contracts/contracts.ts';
import { invoicesIn, sumInvoices } from '../money/sums/clientMoney.ts';
import { readMonth, reportMonth } from '../money/sums/reportMonth.ts';

/** What was billed in a month, what it comes to if that goes on, and what earlier months came to. */
export function monthPace(call: Call): MonthPace {
  const { month, end } = readMonth(call);
  const billed = billedIn(month, call);
  const [last, lastYear] = [billedIn(addMonths(month, -1), call), billedIn(addMonths(month, -12), call)];
  const today = companyToday(call);
  const days_in_month = Number(end.slice(8));
  // A month other than the current one counts as complete, so its projection equals what was
  // billed.
  const days_elapsed = today.startsWith(month) ? Number(today.slice(8)) : days_in_month;
  // On the 4th of a 31-day month 4080.15 becomes 4080.15 / 4 × 31 = 31621.16.
  const projected = roundToCents((billed.total / days_elapsed) * days_in_month);
  // Nothing billed back then gives null, as a division by zero has no percentage.
  const changeFrom = ({ total }: typeof last) => (total > 0 ? Math.round((projected / total - 1) * 100) : null);
  return {
    this_month: { ...billed, days_elapsed, days_in_month },
    last_month: last,
    last_year: lastYear,
    pace: { projected_this_month: projected, vs_last_pct: changeFrom(last), vs_last_year_pct: changeFrom(lastYear) },
  };
}

/** Drafts aren't billed yet. */
function billedIn(month: string, call: Call): BilledMonth & { readonly total: number } {
  const invoices = invoicesIn(reportMonth(month, call), call, ['sent', 'paid']);
  const label = readDay(`${month}-01`)!.format('MMMM YYYY');
  return { label, total: sumInvoices(invoices), invoice_count: invoices.length };
}
