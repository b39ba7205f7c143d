import { roundToCents } from '#core/lib/money.ts';
import type { MatchedSend, UnmatchedSend } from '#core/records/coinbase.ts';
import { type Call, found, Refusal, type Routes } from '../../call.ts';
import { change } from '../../rows.ts';
import { companyZone, dayIn } from '../../zones.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import { memberRecord } from '../company/members.ts';
import { connectedWallet } from './coinbaseWallet.ts';
import { payOldest, unpaidTotal } from './payOldest.ts';
import { findPayee, payeeAt, payees, rememberAddress } from './payoutAddresses.ts';
import type { SendRow } from './payRecords.ts';

/** What left the chosen account, and the people whom it paid. */
export const coinbaseSends: Routes = {
  'GET coinbase/reconcile': {
    for: 'owners',
    answer(call) {
      const matched: MatchedSend[] = [];
      const unmatched: UnmatchedSend[] = [];
      for (const send of sendsOf(call)) {
        const worker = payeeOf(send, call);
        const { payment_id, account_id: _account, to_address, note, ...facts } = send;
        if (worker) matched.push({ ...facts, worker: owed(worker, call), already_applied: payment_id !== null });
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
      const { records, sent } = call;
      const send = found(
        sendsOf(call).find((row) => row.coinbase_tx_id === sent.coinbase_tx_id),
        'Send',
      );
      const worker = findPayee(sent.company_user_id, call);
      const known = payeeOf(send, call);
      if (send.payment_id !== null) {
        throw new Refusal(409, `This send is recorded already, as a payment to ${known?.name}.`, {
          already_applied: true,
        });
      }
      if (known && known.id !== worker.id) throw new Refusal(409, `This send went to an address of ${known.name}.`);

      const amount = roundToCents(send.usd_value);
      const { payment, timers } = payOldest(
        {
          company_user_id: worker.id,
          amount,
          type: 'usdc',
          check_no: send.tx_hash ?? send.coinbase_tx_id,
          payed_at: dayIn(companyZone(records, call.me), send.created_at),
          detail: send.note,
        },
        call,
      );
      const wallet = connectedWallet(call);
      const sends = wallet.sends.map((row) => (row === send ? { ...row, payment_id: payment.id } : row));
      change(records.coinbase, wallet, { sends });
      rememberAddress(send, worker, call);
      return { amount, timers_marked: timers, already_applied: false };
    },
  },
};

/** Newest first. */
function sendsOf(call: Call): SendRow[] {
  const { account_id, sends } = connectedWallet(call);
  if (!account_id) throw new Refusal(409, 'No Coinbase account is chosen. Choose one in Settings → Security.');
  return sends
    .filter((row) => row.account_id === account_id)
    .toSorted((a, b) => b.created_at.localeCompare(a.created_at));
}

/** Whom a send paid, whatever became of their address since; else whose address it went to. */
function payeeOf({ payment_id, to_address }: SendRow, call: Call): CompanyUserRow | undefined {
  const payment = call.records.workerPayments.find(({ id }) => id === payment_id);
  return payment ? payees(call).find(({ id }) => id === payment.company_user_id) : payeeAt(to_address, call);
}

const owed = (row: CompanyUserRow, call: Call) => ({
  ...memberRecord(row, call),
  unpaid_total: unpaidTotal(row.id, call),
});
