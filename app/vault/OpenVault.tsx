import { useStoreEvent } from '#core/store/useAppContext.ts';
import { useVault } from '#core/vault/useVault.ts';
import { useReconnect } from '#ui/hooks/useReconnect.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { AccessRequests } from './access/AccessRequests.tsx';
import { useAccessRequests } from './access/useAccessRequests.ts';
import { Checking } from './Checking.tsx';
import { FirstClassItemsSection } from './items/FirstClassItemsSection.tsx';
import { LegacyItems } from './legacy/LegacyItems.tsx';
import { useLegacyItems } from './legacy/useLegacyItems.ts';

/** What the page shows of an unlocked vault. It goes when the vault is locked, and with it all that was opened. */
export function OpenVault({ search }: { readonly search: string }) {
  const { forgetProjectKey } = useVault();
  const logins = useLegacyItems();
  const requests = useAccessRequests();
  const reloadRequests = () => void requests.reload();
  useStoreEvent('newVaultRequest', reloadRequests);
  useReconnect(reloadRequests);
  useRefetchOnReturn(() => {
    reloadRequests();
    void logins.reload();
  });

  return (
    <div tabIndex={-1} className="flex flex-col gap-4 focus:outline-none">
      <AccessRequests
        requests={requests.data?.requests ?? []}
        onAnswered={(id) =>
          requests.change((now) => ({ ...now, requests: now.requests.filter((row) => row.id !== id) }))
        }
        onFailure={({ vault_id }, isShutOut) => {
          reloadRequests(); // somebody else may have answered it
          if (!isShutOut) return;
          forgetProjectKey(vault_id);
          void logins.reload();
        }}
      />
      <Loaded request={logins} skeleton={<Checking />} empty="No vault items found.">
        {(items) => <LegacyItems items={items} search={search} />}
      </Loaded>
      <FirstClassItemsSection />
    </div>
  );
}
