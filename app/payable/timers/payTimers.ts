import { createOnce, type Creation, type Unanswered } from '#core/api/createOnce.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { Timer } from '#core/records/timer.ts';
import { markTimersPaid, type PaymentDetails } from '#core/services/workerPayments.ts';
import { type KnownTimer, loadTimersAnew } from './loadTimersAnew.ts';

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
    if (isEqualObject(before, payment)) return { success: true } as const;
    return ownRefusal('These timers are paid by now. You find how under Payments, with “Show Paid”.');
  };
  // After a lost answer, `createOnce` looks by itself.
  const obstacle = unanswered.now() ? undefined : await look();
  if (obstacle && !obstacle.success) return { outcome: 'refused', answer: obstacle };
  return createOnce<SentPayment, object>(send, look, unanswered)(payment);
}
