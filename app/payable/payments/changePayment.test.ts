/*
 * Checks how edits and added transactions are reconciled with what the server holds by now. Only
 * the service calls are mocked, so loading, comparing and merging run for real: `serverHas` sets
 * the state that is loaded, and the tests then look at what is sent on and what is reported back.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { inThisPage } from '#core/api/createOnce.ts';
import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';
import { getPayableTimers } from '#core/services/timerLists.ts';
import { addTimesheetPayment, updatePayment } from '#core/services/workerPayments.ts';
import { sampleWorkerPayment } from '#testing/samples/workerPayment.ts';
import { changesIn } from '#ui/forms/formChanges.ts';
import { addTransactionOnce } from './addTransactionOnce.ts';
import { changePayment } from './changePayment.ts';
import { EDIT_PARTS, toEdit } from './editedPayment.ts';

vi.mock('#core/services/timerLists.ts', () => ({ getPayableTimers: vi.fn() }));
vi.mock('#core/services/workerPayments.ts', () => ({ addTimesheetPayment: vi.fn(), updatePayment: vi.fn() }));

const payment = sampleWorkerPayment({ amount: 577.5, left_amount: 200, status: 'UNPAID', check_no: 'A' });
const serverHas = (...payments: readonly TimesheetPayment[]) =>
  vi.mocked(getPayableTimers).mockResolvedValue({ success: true, timers: [], past_uninvoiced: undefined, payments });

beforeEach(() => void vi.resetAllMocks());

// The edit turns number "A" into "B". A stored "C" is somebody else's change and blocks the save,
// while "TRIED" is known as an own try and may be replaced. A stored "B" leaves nothing to send,
// which counts as success.
test.each([
  ['the same', {}, { check_no: 'B', left_amount: 200 }, true],
  ['with a transaction more', { left_amount: 50 }, { check_no: 'B', left_amount: 50 }, true],
  ['with another number', { check_no: 'C' }, undefined, false],
  ['with the number of a try without an answer', { check_no: 'TRIED' }, { check_no: 'B' }, true],
  ['as an earlier try has made it', { check_no: 'B' }, undefined, true],
  ['deleted', undefined, undefined, false],
])('a changed number is laid over the payment, which is %s by now', async (_, now, sent, isDone) => {
  if (now) serverHas({ ...payment, ...now });
  else serverHas();
  vi.mocked(updatePayment).mockResolvedValue({ success: true, payments: payment });
  const changes = changesIn(EDIT_PARTS, toEdit(payment), { ...toEdit(payment), check_no: 'B' });
  expect(await changePayment(payment.id, changes, [{ check_no: 'TRIED' }], vi.fn())).toMatchObject({ success: isDone });
  if (sent) expect(updatePayment).toHaveBeenCalledExactlyOnceWith(expect.objectContaining(sent));
  else expect(updatePayment).not.toHaveBeenCalled();
});

test('a transaction that is corrected after a lost answer is not added beside the first one unseen', async () => {
  const unanswered = inThisPage<string>();
  const onKnown = vi.fn();
  const add = (amount: number) =>
    addTransactionOnce(
      payment,
      { type: 'wise', check_no: 'WISE-1', amount, fee: null, paid_at: '2026-01-05', detail: '' },
      unanswered,
      onKnown,
    );
  // A failed answer leaves open whether the transaction was stored, so the try with 20 stays in
  // `unanswered`.
  vi.mocked(addTimesheetPayment).mockResolvedValue({ success: false });
  expect(await add(20)).toMatchObject({ outcome: 'unknown' });
  const arrived = sampleWorkerPayment({}, 20);
  serverHas(arrived);
  // The stored 20 matches the kept try but not the 30 wanted now, so the 30 is held back and the
  // kept try is cleared.
  expect(await add(30)).toMatchObject({ outcome: 'refused' });
  expect(onKnown).toHaveBeenCalledWith(arrived);
  expect(addTimesheetPayment).toHaveBeenCalledOnce();
  // With no try kept any more, the same 30 goes straight to the server as the second call.
  await add(30);
  expect(addTimesheetPayment).toHaveBeenCalledTimes(2);
});
