import { createOnce, type Creation, type Unanswered } from '#core/api/createOnce.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { Timer } from '#core/records/timer.ts';
import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';
import { markTimersPaid, type PaymentDetails } from '#core/services/workerPayments.ts';
import { type KnownTimer, loadTimersAnew } from './loadTimersAnew.ts';

interface Newest {
  readonly timers: readonly Timer[];
  readonly payments: readonly TimesheetPayment[];
}

export interface SentPayment {
  readonly timers: readonly KnownTimer[];
  readonly details: PaymentDetails;
}

/**
 * Pays timers once: after a try without an answer, the next one looks first whether they are paid. `findObstacle` gets
 * them as they are by now, and says why nothing may be sent.
 */
export async function payTimers(
  payment: SentPayment,
  findObstacle: (newest: readonly Timer[]) => ServiceFailure | undefined,
  unanswered: Unanswered<SentPayment>,
): Promise<Creation<object>> {
  const send = ({ timers, details }: SentPayment) =>
    markTimersPaid(
      timers.map(({ id }) => id),
      details,
    );
  const look = async (before?: SentPayment) => {
    const answer = await loadTimersAnew(payment.timers);
    if (!answer.success) return answer;
    const isPaid = answer.timers.length === payment.timers.length && answer.timers.every(({ is_paid }) => is_paid);
    if (!isPaid) return findObstacle(answer.timers);
    if (isEqualObject(before, payment) && isPaidAs(payment.details, answer)) return { success: true } as const;
    return ownRefusal('These timers are paid by now. You find how under Payments, with “Show Paid”.');
  };
  // After a lost answer, `createOnce` looks by itself.
  const obstacle = unanswered.now() ? undefined : await look();
  if (obstacle && !obstacle.success) return { outcome: 'refused', answer: obstacle };
  return createOnce<SentPayment, object>(send, look, unanswered)(payment);
}

/** Whether the payments of some timers can be those that were sent: a try that never arrived leaves room for somebody else's. */
function isPaidAs(details: PaymentDetails, { timers, payments }: Newest): boolean {
  const { type, check_no } = 'type' in details ? details : { type: null, check_no: '' };
  const made = payments.filter(({ id }) => timers.some(({ payment_id }) => sameId(payment_id, id)));
  const hasSum = made.length !== 1 || made[0]!.amount === Number(details.amount);
  return hasSum && made.every((payment) => payment.type === type && (payment.check_no ?? '') === check_no);
}
