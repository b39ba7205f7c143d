import type { CompanyUser } from './person.ts';
import { amount, byKey, instant, needed, neededNumber, neededText, record } from './record.ts';

/** Which account the company pays from. Its key stays with the server. */
export interface CoinbaseStatus {
  readonly connected: boolean;
  /** The name given at connection. */
  readonly label: string | null;
  readonly account_id: string | null;
  readonly connected_at: string | null;
}

export interface CoinbaseAccount {
  readonly id: string;
  readonly name: string;
  readonly currency: string;
  readonly balance: number | null;
}

export const coinbaseAccount = record<CoinbaseAccount>({ id: needed, name: '', currency: '', balance: amount });

type Person = Pick<CompanyUser, 'id' | 'name' | 'color' | 'image_url' | 'avatar_url'>;

export interface PayoutWorker extends Person {
  /** Addresses by their labels. */
  readonly payout_addresses: Readonly<Record<string, string>>;
}

export const payoutWorker = record<PayoutWorker>({
  id: neededNumber,
  name: '',
  payout_addresses: byKey(neededText),
});

/** Money that left the account. */
export interface CoinbaseSend {
  readonly coinbase_tx_id: string;
  readonly usd_value: number | null;
  readonly created_at: string | null;
  readonly network: string | null;
  /** "confirmed" once it has arrived. */
  readonly network_status: string | null;
}

/** One to the address of a worker. */
export interface MatchedSend extends CoinbaseSend {
  readonly worker: Person & { readonly unpaid_total: number | null };
  /** None for sends within Coinbase. */
  readonly tx_hash: string | null;
  readonly already_applied: boolean;
}

export const matchedSend = record<MatchedSend>({
  coinbase_tx_id: needed,
  usd_value: amount,
  created_at: instant,
  worker: record<MatchedSend['worker']>({ id: neededNumber, name: '', unpaid_total: amount }),
  already_applied: false,
});

/** One to an address that nobody has. */
export interface UnmatchedSend extends CoinbaseSend {
  readonly to_address: string | null;
  readonly note: string | null;
}

export const unmatchedSend = record<UnmatchedSend>({ coinbase_tx_id: needed, usd_value: amount, created_at: instant });

/** Whom a send can be assigned to. */
export interface Payee {
  readonly company_user_id: CompanyUser['id'];
  readonly name: string;
}

export const payee = record<Payee>({ company_user_id: neededNumber, name: '' });
