import { createOnce, type Unanswered } from '#core/api/createOnce.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { markTimersPaid, type PaymentDetails } from '#core/services/workerPayments.ts';
import { type KnownTimer, loadTimersAnew } from './loadTimersAnew.ts';

export interface SentPayment {
  readonly timers: readonly KnownTimer[];
  readonly details: PaymentDetails;
}

/** Pays timers once: after a try without an answer, the next one looks first whether they are paid. */
export function payTimers(payment: SentPayment, unanswered: Unanswered<SentPayment>) {
  const send = ({ timers, details }: SentPayment) =>
    markTimersPaid(
      timers.map(({ id }) => id),
      details,
    );
  return createOnce(send, findPaid, unanswered)(payment);
}

async function findPaid(before: SentPayment, wanted: SentPayment) {
  const answer = await loadTimersAnew(wanted.timers);
  if (!answer.success) return answer;
  const paid = answer.timers.filter(({ is_paid }) => is_paid).length;
  if (paid === 0) return undefined;
  if (paid < wanted.timers.length)
    return ownRefusal(`${paid} of these ${wanted.timers.length} timers are paid by now.`);
  if (isEqualObject(before, wanted)) return { success: true } as const;
  return ownRefusal('These timers are paid by now. You find how under Payments, with “Show Paid”.');
}
