import { type Call, Refusal } from '../../call.ts';
import type { CoinbaseWallet } from './payRecords.ts';

type Reader = Pick<Call, 'records' | 'me'>;

export const walletOf = ({ records, me }: Reader) => records.coinbase.find((row) => row.company_id === me.company_id);

/** The company's, or a refusal while it isn't connected. */
export function connectedWallet(call: Reader): CoinbaseWallet {
  const wallet = walletOf(call);
  if (!wallet?.connected_at) {
    throw new Refusal(409, 'Coinbase is not connected. Connect it in Settings → Security.');
  }
  return wallet;
}
