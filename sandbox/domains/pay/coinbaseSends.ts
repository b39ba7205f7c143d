import { addAmounts, roundToCents } from '#core/lib/money.ts';
import { plainNumber } from '#core/lib/plainNumber.ts';
import type { MatchedSend, UnmatchedSend } from '#core/records/coinbase.ts';
import { type Call, found, Refusal, type Routes } from '../../call.ts';
import { dayIn } from '../../zones.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import { memberRecord } from '../company/members.ts';
import { moneyZone } from '../money/moneyPeriod.ts';
import { connectedWallet, NOT_SET_UP } from './coinbaseWallet.ts';
import { companyPayments } from './paymentRows.ts';
import { payOldest, unpaidTotal } from './payOldest.ts';
import { findPayee, payeeAt, payees, rememberAddress } from './payoutAddresses.ts';
import type { SendRow, WorkerPaymentRow } from './payRecords.ts';
import { transactionsOf } from './transactions.ts';

/** What left the chosen account, and the people whom it paid. */
export const coinbaseSends: Routes = {
  'GET coinbase/reconcile': {
    for: 'owners',
    answer(call) {
      const matched: MatchedSend[] = [];
      const unmatched: UnmatchedSend[] = [];
      for (const send of sendsOf(call)) {
        const payment = paymentOf(send, call);
        const worker = payeeOf(send, payment, call);
        const { account_id: _account, to_address, note, ...facts } = send;
        const already_applied = payment !== undefined;
        if (worker) matched.push({ ...facts, worker: owed(worker, call), already_applied });
        else unmatched.push({ ...facts, to_address, note });
      }
      return { matched, unmatched, workers: payees(call).map(({ id, name }) => ({ company_user_id: id, name })) };
    },
  },

  // A send is recorded once, whoever asks for it and however often.
  'POST coinbase/reconcile/apply': {
    for: 'owners',
    needs: ['coinbase_tx_id', 'company_user_id'],
    answer(call) {
      const { sent } = call;
      const send = found(
        sendsOf(call).find((row) => row.coinbase_tx_id === sent.coinbase_tx_id),
        'Send',
      );
      const worker = findPayee(sent.company_user_id, call);
      const payment = paymentOf(send, call);
      const known = payeeOf(send, payment, call);
      if (payment) {
        throw new Refusal(409, `This send is recorded already, as a payment to ${known?.name}.`, {
          already_applied: true,
        });
      }
      if (known && known.id !== worker.id) throw new Refusal(409, `This send went to an address of ${known.name}.`);

      const amount = roundToCents(send.usd_value);
      const { coinbase_tx_id, created_at, note: detail } = send;
      const paid_at = dayIn(moneyZone(call), created_at);
      const check_no = numberOf(send);
      const timers_marked = payOldest(
        worker.id,
        { coinbase_tx_id, amount, type: 'usdc', check_no, paid_at, detail },
        call,
      );
      rememberAddress(send, worker, call);
      return { amount, timers_marked, already_applied: false };
    },
  },
};

/** Newest first. */
function sendsOf(call: Call): SendRow[] {
  const { account_id, sends } = connectedWallet(call);
  if (!account_id) throw new Refusal(NOT_SET_UP, 'No Coinbase account is chosen. Choose one in Settings → Security.');
  return sends
    .filter((row) => row.account_id === account_id)
    .toSorted((a, b) => b.created_at.localeCompare(a.created_at));
}

/** What stands as the number of a payment that records it. */
const numberOf = ({ tx_hash, coinbase_tx_id }: SendRow): string => tx_hash ?? coinbase_tx_id;

/** What a send was recorded as, from here or by hand; nothing while it waits. */
function paymentOf(send: SendRow, call: Call): WorkerPaymentRow | undefined {
  const { workerTransactions, workerPayments } = call.records;
  const part = workerTransactions.find((row) => row.coinbase_tx_id === send.coinbase_tx_id && !row.deleted_at);
  return part ? workerPayments.find(({ id }) => id === part.payment_id) : paymentByHand(send, call);
}

/** The payment that has a send's number, or a transaction with it, as long as that money counts as sent. */
function paymentByHand(send: SendRow, call: Call): WorkerPaymentRow | undefined {
  const number = plainNumber(numberOf(send));
  const hasNumber = ({ check_no }: Pick<WorkerPaymentRow, 'check_no'>) => plainNumber(check_no) === number;
  const payee = payeeAt(send.to_address, call); // several people may be paid under one hash
  const payments = companyPayments(call).filter((row) => !payee || row.company_user_id === payee.id);
  const parts = call.records.workerTransactions.filter(
    (row) => hasNumber(row) && !row.coinbase_tx_id && !row.deleted_at,
  );
  return payments.find(
    (row) =>
      parts.some(({ payment_id }) => payment_id === row.id) || (hasNumber(row) && sentUnderOwnNumber(row, call) > 0),
  );
}

/** Dollars of a payment that were sent, but for those transactions that have a number themselves. */
function sentUnderOwnNumber(payment: WorkerPaymentRow, call: Call): number {
  const numbered = transactionsOf(payment, call).filter(({ check_no }) => check_no);
  return addAmounts([payment.amount, -payment.left_amount, ...numbered.map(({ amount }) => -amount)]);
}

/** Whom a send paid, whatever became of their address since; else whose address it went to. */
function payeeOf(send: SendRow, payment: WorkerPaymentRow | undefined, call: Call): CompanyUserRow | undefined {
  return payment ? payees(call).find(({ id }) => id === payment.company_user_id) : payeeAt(send.to_address, call);
}

const owed = (row: CompanyUserRow, call: Call) => ({
  ...memberRecord(row, call),
  unpaid_total: unpaidTotal(row.id, call),
});
