import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import {
  type CoinbaseAccount,
  coinbaseAccount,
  type CoinbaseSend,
  type CoinbaseStatus,
  matchedSend,
  payee,
  payoutWorker,
  type PayoutWorker,
  unmatchedSend,
} from '../records/coinbase.ts';
import type { CompanyUser } from '../records/person.ts';
import { amount, list, maybe, neededFlag } from '../records/record.ts';

/** Typed by an owner and sent once: the server keeps them and never shows them again. */
interface CoinbaseCredentials {
  /** The name of the key, or a whole key file. */
  readonly api_key: string;
  readonly api_secret: string;
  readonly label?: string;
  readonly account_id?: string;
}

export function getCoinbaseStatus(signal?: AbortSignal) {
  return api.expecting<CoinbaseStatus>({ connected: neededFlag }).get('coinbase/status', {}, signal);
}

export function connectCoinbase(credentials: CoinbaseCredentials) {
  return api.post('coinbase/connect', credentials, jsonBody);
}

export function disconnectCoinbase() {
  return api.post('coinbase/disconnect', {});
}

export function getCoinbaseAccounts(signal?: AbortSignal) {
  return api.expecting({ accounts: list(coinbaseAccount) }).get('coinbase/accounts', {}, signal);
}

/** Chooses the account whose sends are read. */
export function setCoinbaseAccount(account_id: CoinbaseAccount['id']) {
  return api.put('coinbase/account', { account_id }, jsonBody);
}

export function getCoinbaseWorkers(signal?: AbortSignal) {
  return api.expecting({ workers: list(payoutWorker) }).get('coinbase/workers', {}, signal);
}

/** Replaces all addresses of a worker. */
export function updateWorkerPayoutAddresses(
  workerId: CompanyUser['id'],
  payout_addresses: PayoutWorker['payout_addresses'],
) {
  return api.put(apiPath`coinbase/workers/${workerId}/payout-addresses`, { payout_addresses }, jsonBody);
}

/** The sends of the chosen account, with the workers whom they paid. */
export function getCoinbaseReconcile(signal?: AbortSignal) {
  return api
    .expecting({ matched: list(matchedSend), unmatched: list(unmatchedSend), workers: list(payee) })
    .get('coinbase/reconcile', {}, signal);
}

/** Records a send as a payment to a worker, and the time that it covers as paid. */
export function applyCoinbaseReconcile(
  coinbase_tx_id: CoinbaseSend['coinbase_tx_id'],
  company_user_id: CompanyUser['id'],
) {
  return api
    .expecting({ amount: maybe(amount), timers_marked: maybe(amount) })
    .post('coinbase/reconcile/apply', { coinbase_tx_id, company_user_id }, jsonBody);
}
