import { type Call, Refusal } from '../../call.ts';
import type { CoinbaseWallet } from './payRecords.ts';

type Reader = Pick<Call, 'records' | 'me'>;

export const walletOf = ({ records, me }: Reader) => records.coinbase.find((row) => row.company_id === me.company_id);

/** How a refusal for want of a setting is sent: browsers note all others as errors, which it is none. */
export const NOT_SET_UP = 200;

/** The company's, or a refusal while it isn't connected. */
export function connectedWallet(call: Reader): CoinbaseWallet {
  const wallet = walletOf(call);
  if (!wallet?.connected_at) {
    throw new Refusal(NOT_SET_UP, 'Coinbase is not connected. Connect it in Settings → Security.');
  }
  return wallet;
}
