/*
 * Lets owners list, correct and delete payments to workers, and add or remove the transactions
 * that pay them off. A payment named in a path is looked up through ownPayment before anything
 * happens to it. An edit is laid over the stored row and checked as a whole by
 * refuseContradiction, and by refuseStranger when the person changes, before it is written. Adding
 * or deleting a transaction is left to the helpers for transactions, and the answer then carries
 * the payment as it stands afterwards.
 */
import { roundToCents, totalToDecimal } from '#core/lib/money.ts';
import { type Call, found, invalid, Refusal, type Routes } from '../../call.ts';
import { change } from '../../rows.ts';
import { amount, dollars, oneOf, readFields, required } from '../../sentFields.ts';
import { moneyZone } from '../money/moneyPeriod.ts';
import { PAYMENT_FORM } from './paymentForm.ts';
import { companyPayments, ownPayment, paymentDay, paymentRecord } from './paymentRows.ts';
import type { WorkerPaymentRow } from './payRecords.ts';
import { refuseRecordedSend } from './recordedSend.ts';
import { deletePayment } from './recordPayment.ts';
import { addTransaction, deleteTransaction, sentFor } from './transactions.ts';

const { type, check_no, fee, payed_at } = PAYMENT_FORM;
/**
 * Readers for the fields that an owner may correct. The first four are the very readers of the
 * form for new payments, so a change to that form also changes what an edit accepts.
 */
const EDITOR = {
  type,
  check_no,
  fee,
  payed_at,
  amount: (value: unknown) => dollars(required(amount(value))),
  left_amount: dollars,
  status: oneOf('PAID', 'UNPAID'),
  company_user_id: (value: unknown) => required(amount(value)),
};

/** Payments to workers and their transactions. */
export const workerPayments: Routes = {
  // The payments of some days, each by the day that it was made on.
  'GET get_pay_log': {
    for: 'owners',
    needs: ['startDay', 'endDay'],
    answer(call) {
      const zone = moneyZone(call);
      const [first, last] = [String(call.sent.startDay), String(call.sent.endDay)];
      const logs = companyPayments(call)
        .map((row) => {
          // The day is worked out in the money zone here, so the filter has to come after this
          // step. It compares days as text and includes both the first and the last.
          const { company_user_id, amount, left_amount, created_at } = row;
          return { company_user_id, amount, left_amount, created_at, payed_at: paymentDay(row, zone) };
        })
        .filter(({ payed_at }) => payed_at >= first && payed_at <= last);
      return { logs };
    },
  },

  'PUT payments/<id>': {
    for: 'owners',
    answer(call) {
      const payment = ownPayment(call.path.id, call);
      // What was sent lies over the stored row, so the checks below see the payment as it would
      // become. They throw before change runs, which leaves the row as it was.
      const edited = { ...payment, ...readFields(EDITOR, call.sent) };
      refuseContradiction(edited, call);
      if (edited.company_user_id !== payment.company_user_id) refuseStranger(edited, call);
      return { payments: paymentRecord(change(call.records.workerPayments, payment, edited), call) };
    },
  },

  'DELETE payments/<id>': {
    for: 'owners',
    answer(call) {
      deletePayment(ownPayment(call.path.id, call), call);
      return {};
    },
  },

  // Sends a part of what is left, or all of it.
  'POST payments/<id>/timesheet-payments': {
    for: 'owners',
    answer(call) {
      const payment = ownPayment(call.path.id, call);
      const form = readFields(PAYMENT_FORM, call.sent);
      const { type = null, check_no = null, paid_at = null, detail = null, amount = 0, fee = 0 } = form;
      if (amount === 0) throw invalid({ amount: ['Enter what was paid.'] });
      // Sending exactly what is left is allowed; only more than that is refused.
      if (amount > payment.left_amount) {
        throw new Refusal(409, `Only ${totalToDecimal(payment.left_amount)} of this payment are left.`);
      }
      // Checked with the new check number in place of the payment's own, and before the
      // transaction is added, so that a refusal leaves nothing behind.
      refuseRecordedSend({ ...payment, check_no }, call);
      const settled = addTransaction(payment, { type, check_no, paid_at, detail, amount, fee }, call);
      return { payment: paymentRecord(settled, call) };
    },
  },

  'DELETE timesheet-payments/<id>': {
    for: 'owners',
    answer(call) {
      const transaction = found(
        call.records.workerTransactions.find((row) => String(row.id) === call.path.id && !row.deleted_at),
        'Transaction',
      );
      // Ownership is checked through the payment, before the transaction is deleted. Only the id
      // is kept, because the payment is looked up again afterwards to answer with its new state.
      const { id } = ownPayment(transaction.payment_id, call);
      deleteTransaction(transaction, call);
      const settled = call.records.workerPayments.find((row) => row.id === id)!; // deleted when nothing is left of it
      return { payment: paymentRecord(settled, call) };
    },
  },
};

/** Figures are stored as they were typed, so those that belong together must agree. */
function refuseContradiction(payment: WorkerPaymentRow, call: Call): void {
  const { amount, left_amount, status } = payment;
  const sent = sentFor(payment, call);
  if (amount < sent) throw invalid({ amount: [`${totalToDecimal(sent)} of this payment have been sent.`] });
  // Rounding matters for the comparison below: 0.3 - 0.1 gives 0.19999999999999998, and without it
  // 0.2 left would be refused. With an amount of 100 and 40 sent, up to 60 can be left; less is
  // accepted too.
  const most = roundToCents(amount - sent);
  if (left_amount > most) throw invalid({ left_amount: [`At most ${totalToDecimal(most)} can be left.`] });
  // Status and rest must tell the same story: a paid payment has nothing left, and an unpaid one
  // has something left.
  if (status === 'PAID' && left_amount > 0) {
    throw invalid({ status: [`${totalToDecimal(left_amount)} are still left. Enter 0 there when all is paid.`] });
  }
  if (status === 'UNPAID' && left_amount === 0) {
    throw invalid({ status: ['Enter what is left of this payment, or set it to paid.'] });
  }
}

/** A payment stays with the person whose time it pays, and who got the rest of its send from Coinbase. */
function refuseStranger({ id, company_user_id }: WorkerPaymentRow, { records, me }: Call): void {
  if (!records.companyUsers.some((row) => row.id === company_user_id && row.company_id === me.company_id)) {
    throw invalid({ company_user_id: ['There is no such member.'] });
  }
  // A payment without a timer passes this check. With one, it can only go to the person whose time
  // that timer holds.
  const timer = records.timers.find((row) => row.payment_id === id);
  if (timer && timer.company_user_id !== company_user_id) {
    const { name } = records.companyUsers.find((row) => row.id === timer.company_user_id)!;
    throw invalid({ company_user_id: [`This payment is for the time of ${name}.`] });
  }
  // One send can cover several payments, which then share a coinbase_tx_id. If payments 1 and 2
  // share one and both belong to person 5, moving payment 1 to person 6 is refused, because
  // payment 2 still belongs to 5. Without such a transaction the sets are empty and nothing is
  // refused.
  const parts = records.workerTransactions.filter((row) => row.coinbase_tx_id && !row.deleted_at);
  const sends = new Set(parts.filter((row) => row.payment_id === id).map((row) => row.coinbase_tx_id));
  const others = parts.filter((row) => row.payment_id !== id && sends.has(row.coinbase_tx_id));
  const paid = records.workerPayments.filter((row) => others.some(({ payment_id }) => payment_id === row.id));
  if (paid.some((row) => row.company_user_id !== company_user_id)) {
    throw invalid({ company_user_id: ['The rest of this send from Coinbase paid somebody else.'] });
  }
}
