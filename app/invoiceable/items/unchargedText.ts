import { counted } from '#core/lib/counted.ts';
import { monthsBetween } from '#core/lib/monthsBetween.ts';
import { now } from '#core/lib/time.ts';
import type { RecurringItem } from '#core/records/invoice.ts';

/** What to say besides when a recurring item ends before all its months up to the last one were charged. */
export function unchargedText({
  first_month,
  charged_months = [],
  amortizes_expense_id,
}: Pick<RecurringItem, 'first_month' | 'charged_months' | 'amortizes_expense_id'>): string {
  if (amortizes_expense_id) return ''; // what is left of that expense is billed by itself
  const lastDay = now().startOf('month').subtract(1, 'day').format('YYYY-MM-DD');
  const months = first_month ? monthsBetween(`${first_month}-01`, lastDay) : [];
  const count = months.filter((month) => !charged_months.includes(month)).length;
  return count > 0 ? ` ${counted(count, 'month')} without a charge ${count === 1 ? 'stays' : 'stay'} unbilled.` : '';
}
