import { ALL } from '#components/reports/filters/choices.ts';
import { monthPeriod } from '#components/reports/filters/reportPeriods.ts';
import { readDay } from '#core/lib/time.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { PayableFilters } from './payableFilters.ts';

/** What was paid in one go: a payment for each person. */
export interface MadePayments {
  readonly people: readonly CompanyUser['id'][];
  /** "YYYY-MM-DD". */
  readonly day: string;
  /** Whether nothing is left to pay. */
  readonly isSettled: boolean;
}

/** Changes filters only as far as they hide these payments. */
export function widenFilters(filters: PayableFilters, { people, day, isSettled }: MadePayments): PayableFilters {
  const { selectedUsers: chosen, notUser, anytime, startDate, endDate } = filters;
  const isChosen = (id: CompanyUser['id']) => chosen.includes(ALL) || chosen.includes(String(id));
  const hidesPeople = chosen.length > 0 && people.some((id) => isChosen(id) === notUser);
  const hidesDay = !anytime && (day < startDate || day > endDate);
  const month = monthPeriod(0, readDay(day));
  return {
    ...filters,
    ...(hidesPeople && { selectedUsers: [], notUser: false }),
    ...(hidesDay && { startDate: month.startDate, endDate: month.endDate }),
    showPaid: filters.showPaid || isSettled,
  };
}
