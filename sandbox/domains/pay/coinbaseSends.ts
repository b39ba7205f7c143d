import { roundToCents } from '#core/lib/money.ts';
import type { MatchedSend, UnmatchedSend } from '#core/records/coinbase.ts';
import { type Call, found, Refusal, type Routes } from '../../call.ts';
import { dayIn } from '../../zones.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import { memberRecord } from '../company/members.ts';
import { moneyZone } from '../money/moneyPeriod.ts';
import { connectedWallet, NOT_SET_UP } from './coinbaseWallet.ts';
import { payOldest, unpaidTotal } from './payOldest.ts';
import { findPayee, payeeAt, payees, rememberAddress } from './payoutAddresses.ts';
import type { SendRow, WorkerPaymentRow } from './payRecords.ts';

/** What left the chosen account, and the people whom it paid. */
export const coinbaseSends: Routes = {
  'GET coinbase/reconcile': {
    for: 'owners',
    answer(call) {
      const matched: MatchedSend[] = [];
      const unmatched: UnmatchedSend[] = [];
      for (const send of sendsOf(call)) {
        const worker = payeeOf(send, call);
        const { account_id: _account, to_address, note, ...facts } = send;
        const already_applied = paymentOf(send, call) !== undefined;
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
      const known = payeeOf(send, call);
      if (paymentOf(send, call)) {
        throw new Refusal(409, `This send is recorded already, as a payment to ${known?.name}.`, {
          already_applied: true,
        });
      }
      if (known && known.id !== worker.id) throw new Refusal(409, `This send went to an address of ${known.name}.`);

      const amount = roundToCents(send.usd_value);
      const { coinbase_tx_id, tx_hash, created_at, note: detail } = send;
      const paid_at = dayIn(moneyZone(call), created_at);
      const check_no = tx_hash ?? coinbase_tx_id;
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

/** What a send was recorded as; nothing while it waits. */
function paymentOf({ coinbase_tx_id }: SendRow, { records }: Call): WorkerPaymentRow | undefined {
  const part = records.workerTransactions.find((row) => row.coinbase_tx_id === coinbase_tx_id && !row.deleted_at);
  return part && records.workerPayments.find(({ id }) => id === part.payment_id);
}

/** Whom a send paid, whatever became of their address since; else whose address it went to. */
function payeeOf(send: SendRow, call: Call): CompanyUserRow | undefined {
  const payment = paymentOf(send, call);
  return payment ? payees(call).find(({ id }) => id === payment.company_user_id) : payeeAt(send.to_address, call);
}

const owed = (row: CompanyUserRow, call: Call) => ({
  ...memberRecord(row, call),
  unpaid_total: unpaidTotal(row.id, call),
});
