import { createOnce } from '#core/api/createOnce.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import type { CoinbaseSend, Payee } from '#core/records/coinbase.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { applyCoinbaseReconcile, getCoinbaseReconcile } from '#core/services/coinbase.ts';

interface Recorded {
  readonly amount?: number | null;
  /** None when the answer that named them was lost. */
  readonly timers_marked?: number | null;
}

type RecordSend = (payeeId: Payee['company_user_id']) => Promise<ServiceResult<Recorded>>;

/** Gives what records sends as payments, each once: after a lost answer it looks first whether the server has it. */
export function recordSends(): (send: CoinbaseSend, payeeId: Payee['company_user_id']) => ReturnType<RecordSend> {
  const attempts = new Map<CoinbaseSend['coinbase_tx_id'], RecordSend>();
  return ({ coinbase_tx_id: id }, payeeId) => {
    const record = attempts.get(id) ?? recordingOf(id);
    attempts.set(id, record);
    return record(payeeId);
  };
}

function recordingOf(id: CoinbaseSend['coinbase_tx_id']): RecordSend {
  const find = (payeeId: number) => findRecorded(id, payeeId);
  const recordOnce = createOnce<number, Recorded>(
    (payeeId) => applyCoinbaseReconcile(id, payeeId),
    (_, payeeId) => find(payeeId),
  );
  return async (payeeId) => {
    const { outcome, answer } = await recordOnce(payeeId);
    return outcome === 'unknown' ? ((await find(payeeId)) ?? answer) : answer;
  };
}

/** What became of a send; nothing while it isn't recorded. */
async function findRecorded(
  id: CoinbaseSend['coinbase_tx_id'],
  payeeId: Payee['company_user_id'],
): Promise<ServiceResult<Recorded> | undefined> {
  const answer = await getCoinbaseReconcile();
  if (!answer.success) return answer;
  const send = answer.matched.find((one) => one.coinbase_tx_id === id && one.already_applied);
  if (!send) return undefined;
  if (send.worker.id === payeeId) return { success: true, amount: send.usd_value };
  return ownRefusal(`This send is recorded already, as a payment to ${send.worker.name}.`);
}
