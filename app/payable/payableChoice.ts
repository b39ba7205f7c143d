import { ALL } from '#components/reports/filters/choices.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { listed } from '#core/lib/listed.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';
import type { PayableFilter, PayablePeriod } from '#core/services/timerLists.ts';
import type { FilteredTab } from './PayableFilterPanel.tsx';

/** What the page lists. */
export interface PayableChoice {
  /** The filter panel's, of the tab that it was last applied for. */
  readonly filter: PayablePeriod;
  readonly tab: FilteredTab;
  /** Its timers are listed in place of the filter's. */
  readonly payment?: Pick<TimesheetPayment, 'id' | 'amount' | 'company_user_id'> | undefined;
  /** Counts the loads: each choice is asked for anew. */
  readonly load: number;
}

/**
 * Takes what the filter panel hands over. The timers of a payment stay when only the tab has changed, since it is from the
 * payments that they are asked for.
 */
export function applyFilter(now: PayableChoice | undefined, filter: PayablePeriod, tab: FilteredTab): PayableChoice {
  if (now?.payment && now.tab === 'payments' && tab === 'timers') return { ...now, filter, tab };
  if (now && !now.payment && now.tab === tab && isEqualObject(now.filter, filter)) return now;
  return { filter, tab, load: (now?.load ?? 0) + 1 };
}

/** Lists the timers of a payment. */
export function showPayment(now: PayableChoice, payment: PayableChoice['payment']): PayableChoice {
  return { ...now, payment, load: now.load + 1 };
}

/** Lists by the filter again. */
export function showPeriod({ filter, tab, load }: PayableChoice): PayableChoice {
  return { filter, tab, load: load + 1 };
}

export function queryOf({ filter, payment }: PayableChoice): PayableFilter {
  return payment ? { payment_id: payment.id } : filter;
}

/** Names what is listed: "Theo Okafor, 2026-11-01 to 2026-11-30". */
export function nameChoice(
  { filter, payment }: Pick<PayableChoice, 'filter' | 'payment'>,
  people: readonly Pick<CompanyUser, 'id' | 'name'>[],
  writeMoney: (amount: number | null) => string,
): string {
  const namesOf = (ids: readonly unknown[]) =>
    listed(people.filter(({ id }) => ids.map(String).includes(String(id))).map(({ name }) => name)) || 'somebody';
  if (payment) return `the payment of ${writeMoney(payment.amount)} to ${namesOf([payment.company_user_id])}`;

  const { user = [], not_user, start, end, show_paid } = filter;
  const isAll = user.length === 0 || user.includes(ALL);
  const who = isAll ? 'all users' : `${not_user ? 'all users but ' : ''}${namesOf(user)}`;
  return [who, start ? `${start} to ${end}` : 'any time', ...(show_paid ? ['with paid ones'] : [])].join(', ');
}
