import { findRateError } from '#core/lib/findRateError.ts';
import { groupBy } from '#core/lib/groupBy.ts';
import { roundToCents, totalToDecimal } from '#core/lib/money.ts';
import { type Call, invalid, Refusal, type Routes } from '../../call.ts';
import { change } from '../../rows.ts';
import { readFields } from '../../sentFields.ts';
import type { TimerRow } from '../time/timerRecords.ts';
import { namedTimers } from '../time/timers.ts';
import { isPayable } from './payableTime.ts';
import { payFor, withDefaultRates } from './payFor.ts';
import { PAYMENT_FORM } from './paymentForm.ts';
import type { WorkerPaymentRow } from './payRecords.ts';
import { refuseRecordedSend } from './recordedSend.ts';
import { deletePayment, recordPayment, reopenTimers } from './recordPayment.ts';
import { sentFor, statusOf } from './transactions.ts';

/** Settling the timers that an owner has ticked: all of them, or none. */
export const payTimers: Routes = {
  // One payment for each person. One person may get another amount than they earned, several get just that.
  'POST timers/markpaid': {
    for: 'owners',
    needs: ['timers', 'paymentData'],
    answer(call) {
      const timers = namedTimers(call.sent.timers, call);
      for (const row of timers) refuseToPay(row);
      const earned = payFor(timers, call.records);
      const people = groupBy(timers, (row) => row.company_user_id);
      const { amount, toSend, fee, ...transfer } = readPayment(call, earned);
      const nameOf = (id: number) => call.records.companyUsers.find((row) => row.id === id)!.name;
      const rateError = findRateError(withDefaultRates(timers, call.records), amount, nameOf);
      if (rateError) throw invalid({ amount: [rateError] });
      if (people.size > 1 && (amount !== earned || toSend !== earned)) {
        const sum = totalToDecimal(earned);
        throw new Refusal(409, `${people.size} people can only get what they earned, ${sum}. Pay them one by one.`);
      }
      for (const company_user_id of people.keys()) refuseRecordedSend({ ...transfer, company_user_id }, call);
      let unnotedFee = fee; // was charged once, whatever the number of people
      for (const [company_user_id, rows] of people) {
        const owed = people.size > 1 ? payFor(rows, call.records) : amount;
        const left_amount = roundToCents(amount - toSend);
        recordPayment({ ...transfer, company_user_id, amount: owed, left_amount, fee: unnotedFee }, rows, call);
        unnotedFee = 0;
      }
      return {};
    },
  },

  // Their payments come down by what the time earned, so that no sum counts it twice once it is paid again.
  'POST timers/markunpaid': {
    for: 'owners',
    needs: ['timers'],
    answer(call) {
      const paid = namedTimers(call.sent.timers, call).filter((row) => row.is_paid);
      const reduced = [...groupBy(paid, (row) => row.payment_id)].flatMap(([id, rows]) => {
        const payment = call.records.workerPayments.find((row) => row.id === id);
        return payment ? [{ payment, fields: withoutTime(payment, rows, call) }] : [];
      });
      for (const { payment, fields } of reduced) {
        if (fields) change(call.records.workerPayments, payment, fields);
        else deletePayment(payment, call);
      }
      reopenTimers(
        namedTimers(call.sent.timers, call).filter((row) => row.is_paid), // without those of deleted payments
        call,
      );
      return {};
    },
  },
};

function refuseToPay(row: TimerRow): void {
  if (row.is_paid) throw new Refusal(409, `Timer ${row.id} has been paid already.`);
  if (!isPayable(row)) throw new Refusal(409, `Timer ${row.id} is still running.`);
  if (!row.reviewed_at) throw new Refusal(409, `Timer ${row.id} has not been reviewed.`);
}

function readPayment({ sent }: Call, earned: number) {
  const form = readFields(PAYMENT_FORM, sent.paymentData as Readonly<Record<string, unknown>>);
  // Without payment info only the amounts come.
  const { type = null, check_no = null, payed_at = null, detail = null, amount = 0, fee = 0 } = form;
  const { amount_to_send: toSend = amount } = form;
  if (amount === 0 && earned > 0) throw invalid({ amount: ['Enter what is paid for this time.'] });
  if (toSend > amount) throw invalid({ amount_to_send: ['More than the amount can not be sent.'] });
  return { type, check_no, payed_at, detail, amount, toSend, fee };
}

/** What is owed without some of the time; none when the payment is for no other. What has been sent stays on record. */
function withoutTime(
  payment: WorkerPaymentRow,
  taken: readonly TimerRow[],
  call: Call,
): Pick<WorkerPaymentRow, 'amount' | 'left_amount' | 'status'> | undefined {
  const { records } = call;
  const pay = payFor(taken, records);
  const hasOther = records.timers.filter((row) => row.payment_id === payment.id).length > taken.length;
  const amount = hasOther ? roundToCents(payment.amount - pay) : 0;
  const sent = sentFor(payment, call);
  if (amount < sent) {
    const { name } = records.companyUsers.find((row) => row.id === payment.company_user_id)!;
    // No sum: in a presentation mode, a refusal is shown as it is.
    const reason =
      sent > 0
        ? `The payment to ${name} has been sent already, at least in part`
        : `The payment to ${name} is less than this time earned`;
    throw new Refusal(409, `${reason}. To pay its time anew, delete the payment under Payments.`);
  }
  if (!hasOther) return undefined;
  const left_amount = Math.max(0, roundToCents(payment.left_amount - pay));
  return { amount, left_amount, status: statusOf(left_amount) };
}
