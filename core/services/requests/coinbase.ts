import * as coinbase from '../coinbase.ts';
import { json, sends } from './sends.ts';

const credentials = { api_key: 'organizations/1/apiKeys/2', api_secret: 'secret', label: 'Payouts' };

export const requests = sends(coinbase, {
  getCoinbaseStatus: [[[], 'GET coinbase/status']],
  connectCoinbase: [[[credentials], 'POST coinbase/connect', json(credentials)]],
  disconnectCoinbase: [[[], 'POST coinbase/disconnect']],
  getCoinbaseAccounts: [[[], 'GET coinbase/accounts']],
  setCoinbaseAccount: [[['usdc-1'], 'PUT coinbase/account', json({ account_id: 'usdc-1' })]],
  getCoinbaseWorkers: [[[], 'GET coinbase/workers']],
  updateWorkerPayoutAddresses: [
    [[7, { Base: '0xa1' }], 'PUT coinbase/workers/7/payout-addresses', json({ payout_addresses: { Base: '0xa1' } })],
  ],
  getCoinbaseReconcile: [[[], 'GET coinbase/reconcile']],
  applyCoinbaseReconcile: [
    [['tx-1', 7], 'POST coinbase/reconcile/apply', json({ coinbase_tx_id: 'tx-1', company_user_id: 7 })],
  ],
});
