import type { ServiceResult } from '#core/records/result.ts';
import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';
import { getPayableTimers } from '#core/services/timerLists.ts';

/** A payment as it is by now; none when it was deleted. */
export async function loadPayment(
  id: TimesheetPayment['id'],
): Promise<ServiceResult<{ readonly payment: TimesheetPayment | undefined }>> {
  const answer = await getPayableTimers({ payment_id: id });
  if (answer.success) return { success: true, payment: answer.payments.find((payment) => payment.id === id) };
  return answer.status === 404 ? { success: true, payment: undefined } : answer;
}
