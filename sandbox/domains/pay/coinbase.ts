import { type Call, found, invalid, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { readRequest } from '../../readRequest.ts';
import { change } from '../../rows.ts';
import { line } from '../../sentFields.ts';
import { coinbaseSends } from './coinbaseSends.ts';
import { connectedWallet, walletOf } from './coinbaseWallet.ts';
import { payoutAddresses } from './payoutAddresses.ts';
import type { CoinbaseWallet } from './payRecords.ts';

/** Payouts from a Coinbase account, which is played here: nothing is ever fetched from outside. */
export const coinbase: Routes = {
  'GET coinbase/status': {
    for: 'owners',
    answer(call) {
      const { label = null, account_id = null, connected_at = null } = walletOf(call) ?? {};
      return { connected: connected_at !== null, label, account_id, connected_at };
    },
  },

  'POST coinbase/connect': {
    for: 'owners',
    readsBody: true, // the log of requests must not hold a key
    async answer(call) {
      const { sent } = await readRequest(call.request);
      const [key, secret] = [line(sent.api_key), line(sent.api_secret)];
      if (!secret) throw invalid({ api_secret: ['Paste your Coinbase key file, or the secret.'] });
      if (!isKeyFile(secret) && (!key || key === secret)) {
        throw invalid({ api_key: ['This key has no name. Paste the whole key file.'] });
      }
      const { records, clock } = call;
      const wallet = walletOf(call) ?? newWallet(call);
      const account_id = line(sent.account_id);
      if (account_id) findAccount(wallet, account_id);
      // The key itself is not kept: there is nothing to read with it.
      const connection = { label: line(sent.label), account_id, connected_at: serverTime(clock.now()) };
      change(records.coinbase, wallet, connection);
      return {};
    },
  },

  // Payments that were recorded stay.
  'POST coinbase/disconnect': {
    for: 'owners',
    answer(call) {
      const wallet = walletOf(call);
      if (wallet) change(call.records.coinbase, wallet, { label: null, account_id: null, connected_at: null });
      return {};
    },
  },

  'GET coinbase/accounts': { for: 'owners', answer: (call) => ({ accounts: connectedWallet(call).accounts }) },

  'PUT coinbase/account': {
    for: 'owners',
    needs: ['account_id'],
    answer(call) {
      const wallet = connectedWallet(call);
      change(call.records.coinbase, wallet, { account_id: findAccount(wallet, call.sent.account_id).id });
      return {};
    },
  },

  ...payoutAddresses,
  ...coinbaseSends,
};

const findAccount = ({ accounts }: CoinbaseWallet, id: unknown) =>
  found(
    accounts.find((account) => account.id === String(id)),
    'Coinbase account',
  );

/** A company that connects for the first time finds one account, from which nothing was sent yet. */
function newWallet({ records, me }: Call): CoinbaseWallet {
  const wallet: CoinbaseWallet = {
    company_id: me.company_id,
    label: null,
    account_id: null,
    connected_at: null,
    accounts: [{ id: `usdc-${me.company_id}`, name: 'USDC wallet', currency: 'USDC', balance: 0 }],
    sends: [],
  };
  records.coinbase.push(wallet);
  return wallet;
}

/** Coinbase hands out a key as a file with its name and the private key. */
function isKeyFile(text: string): boolean {
  try {
    const { name, privateKey } = JSON.parse(text) as Readonly<Record<string, unknown>>;
    return Boolean(line(name) && line(privateKey));
  } catch {
    return false;
  }
}
