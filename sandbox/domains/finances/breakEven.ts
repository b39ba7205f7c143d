import { addAmounts, roundToCents } from '#core/lib/money.ts';
import type { BreakEven } from '#core/records/finances.ts';
import { addDays } from '../../calendar.ts';
import type { Call } from '../../call.ts';
import { companyRecurring } from '../invoices/recurringItems.ts';
import { expensesIn } from '../money/expensesIn.ts';
import { readLastDay } from '../money/sums/reportMonth.ts';
import { sumCosts } from '../money/sums/sumCosts.ts';

/** Days over which overhead is averaged, up to the end of the month or today. */
const WINDOW = 90;

/** Whether what is billed each month covers the overhead. */
export function breakEven(call: Call): BreakEven {
  const last = readLastDay(call);
  const first = addDays(last, 1 - WINDOW);
  const { overhead } = sumCosts(expensesIn({ hasDay: (day) => day >= first && day <= last }, call));
  const monthly_overhead = roundToCents(overhead / 3);
  const monthly_recurring_revenue = addAmounts(
    companyRecurring(call)
      .filter((row) => row.is_active)
      .map(({ cost }) => cost),
  );
  const surplus = roundToCents(monthly_recurring_revenue - monthly_overhead);
  return { monthly_overhead, monthly_recurring_revenue, surplus, covered: surplus >= 0, window_days: WINDOW };
}
