import { ownRefusal } from '#core/api/ownRefusal.ts';
import { listed } from '#core/lib/listed.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';
import { updatePayment } from '#core/services/workerPayments.ts';
import { type Change, sortByAge } from '#ui/forms/formChanges.ts';
import { EDIT_PARTS, type PaymentEdit, toEdit, withEdit } from './editedPayment.ts';
import { loadPayment } from './loadPayment.ts';

/**
 * Saves what was changed of a payment over what it is by now: transactions that came meanwhile stay. When somebody else
 * has changed the same field, nothing is sent. `tries` had no answer. `onKnown` gets the payment each time that the server
 * tells of it.
 */
export async function changePayment(
  id: TimesheetPayment['id'],
  changes: readonly Change<PaymentEdit>[],
  tries: readonly Partial<PaymentEdit>[],
  onKnown: (payment: TimesheetPayment | undefined) => void,
): Promise<ServiceResult> {
  const loaded = await loadPayment(id);
  if (!loaded.success) return loaded;
  const { payment } = loaded;
  onKnown(payment);
  if (!payment) return ownRefusal('This payment has been deleted meanwhile.');
  const { fitting, outdated } = sortByAge(EDIT_PARTS, changes, toEdit(payment), tries);
  if (outdated.length > 0) {
    return ownRefusal(`Changed elsewhere since: ${listed(outdated.map(({ label }) => label))}. Nothing was saved.`);
  }
  // An earlier try may have saved all, and its answer been lost.
  if (fitting.length === 0 && payment.type) return { success: true };
  const answer = await updatePayment(withEdit(payment, Object.assign({}, ...fitting.map(({ typed }) => typed))));
  if (answer.success) onKnown(answer.payments);
  return answer;
}
