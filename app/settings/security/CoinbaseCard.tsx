/*
 * Shows either the form that connects Coinbase or the connection that exists, depending on the
 * loaded status. Both report what they did through `change`, which lays the new fields over the
 * status at once and then asks the server again. The card thus switches between the two without
 * waiting for the second answer.
 */
import { Wallet } from 'lucide-react';
import type { CoinbaseStatus } from '#core/records/coinbase.ts';
import { getCoinbaseStatus } from '#core/services/coinbase.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { SkeletonRows } from '#ui/loading/SkeletonRows.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { CoinbaseConnection } from './CoinbaseConnection.tsx';
import { CoinbaseForm } from './CoinbaseForm.tsx';

/**
 * Names each field so that, laid over a status, it also clears the label, the account and the date
 * of the old connection.
 */
const NOT_CONNECTED: CoinbaseStatus = { connected: false, label: null, account_id: null, connected_at: null };

/** Connects the account that workers are paid from. For owners: it shows balances. */
export function CoinbaseCard() {
  const status = useRequest('status', getCoinbaseStatus);

  /** The server's own words follow. Should they stay out, the card shows at least what is certain. */
  const change = (changes: Partial<CoinbaseStatus>) => {
    // Fields that are not named stay: `{ account_id }` alone leaves `connected` and `label` as
    // they were.
    status.change((now) => ({ ...now, ...changes }));
    // Comes after the local change, so that the server's answer has the last word. Nobody waits
    // for it.
    void status.reload();
  };

  // The hint about the JSON file needs a loaded status that says "not connected", so it does not
  // flash up while loading. The element that takes the focus stands outside `Loaded` and remains
  // when the form and the connection change places.
  return (
    <SettingsCard
      title="Connect Coinbase"
      Icon={Wallet}
      text={
        <>
          Connect Coinbase so payments you send to workers can be matched against what they are owed. Use a{' '}
          <b>read-only</b> key — Tallowmere never moves your money, it only reads what has already been sent. The key is
          stored encrypted and never shown again.
          {status.data && !status.data.connected && (
            <span className="mt-2 block">
              Coinbase gives you a JSON file when you create a key. Easiest option: paste the whole file into the second
              box and leave the first empty — the name and private key are pulled out for you. Older short key and
              secret pairs still work too.
            </span>
          )}
        </>
      }
    >
      {/* Takes the focus when the pressed button goes. */}
      <div tabIndex={-1} className="outline-none">
        <Loaded request={status} skeleton={<SkeletonRows count={3} height={64} className="gap-2" />}>
          {(found) =>
            found.connected ? (
              <CoinbaseConnection
                status={found}
                onChosen={(account_id) => change({ account_id })}
                onDisconnected={() => change(NOT_CONNECTED)}
                reload={status.reload}
              />
            ) : (
              <CoinbaseForm onConnected={change} />
            )
          }
        </Loaded>
      </div>
    </SettingsCard>
  );
}
