import { sameId } from '#core/lib/sameId.ts';
import { readDay, readInstant } from '#core/lib/time.ts';
import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';
import { type KnownTimer, loadTimersAnew } from './loadTimersAnew.ts';
import type { Wording } from './timeChanges.ts';

/** How many payments a question names, at most. */
const MOST_NAMES = 5;
const RULE = 'A payment is deleted with its last timer';

/** Names the payments that timers belong to, whatever the page lists: without any time, a payment is gone. */
export async function warnOfLastTimers(
  timers: readonly KnownTimer[],
  { nameOf, writeMoney }: Pick<Wording, 'nameOf' | 'writeMoney'>,
): Promise<string | undefined> {
  const answer = await loadTimersAnew(timers);
  if (!answer.success) return `${RULE}.`;
  const names = answer.payments
    .filter(({ id }) => answer.timers.some(({ payment_id }) => sameId(payment_id, id)))
    .map((payment) => {
      const who = nameOf(payment.company_user_id);
      return `${writeMoney(payment.amount)} to ${who} on ${dayOf(payment)}${numberOf(payment)}`;
    });
  if (names.length === 0) return answer.timers.some(({ payment_id }) => payment_id) ? `${RULE}.` : undefined;
  const more = names.length - MOST_NAMES;
  return [`${RULE}:`, ...names.slice(0, MOST_NAMES), ...(more > 0 ? [`and ${more} more`] : [])].join('\n');
}

const dayOf = ({ payed_at, created_at }: TimesheetPayment) =>
  (readDay(payed_at) ?? readInstant(created_at))?.format('MMM D, YYYY');

const numberOf = ({ check_no }: TimesheetPayment) => (check_no ? ` (${check_no})` : '');
