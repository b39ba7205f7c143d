import { CloudOff, KeyRound, Lock, Search } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { CompanySettingsLink } from '#components/people/CompanySettingsLink.tsx';
import { SetupReturnBanner } from '#components/setup/SetupReturnBanner.tsx';
import { InitializeVaultModal } from '#components/vault/dialogs/InitializeVaultModal.tsx';
import { UnlockVaultModal } from '#components/vault/dialogs/UnlockVaultModal.tsx';
import { useVault } from '#core/vault/useVault.ts';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { hasScreenKeyboard } from '#ui/keyboard/hasScreenKeyboard.ts';
import { PageSpinner } from '#ui/loading/PageSpinner.tsx';
import { rememberOpener } from '#ui/overlay/openers.ts';
import { OpenVault } from './OpenVault.tsx';
import { useVaultView } from './useVaultView.ts';
import { VaultNotice } from './VaultNotice.tsx';

/** Every login of the person's projects, once they have unlocked their vault. */
export default function VaultPage() {
  const { lockVault, checkVaultStatus } = useVault();
  const { view, dialog, setDialog, fromSetup } = useVaultView();
  const [search, setSearch] = useState('');
  const heading = useRef<HTMLHeadingElement>(null);
  const searchField = useRef<HTMLInputElement>(null);
  const former = useRef(view);
  if (view !== 'open' && view !== 'checking' && search) setSearch('');

  // What was pressed to unlock or lock the vault is gone after it. Who unlocks it looks for a login.
  useEffect(() => {
    if (former.current !== 'checking' && document.activeElement === document.body) {
      const next = view === 'open' && !hasScreenKeyboard() ? searchField : heading;
      next.current!.focus({ preventScroll: true });
    }
    former.current = view;
  }, [view]);

  return (
    <main className="tlm-main @container">
      <SetupReturnBanner fromSetup={fromSetup} sectionLabel="setting up the vault" />
      <header className="mb-4 flex min-h-8 flex-wrap items-center gap-x-4 gap-y-3">
        <h1 ref={heading} tabIndex={-1} className="text-20 font-semibold">
          Vault
        </h1>
        {(view === 'open' || view === 'checking') && (
          <>
            <label className="relative w-80 max-md:order-1 max-md:w-full">
              <Search className="tlm-i absolute inset-y-0 left-2.5 my-auto text-ink-3" />
              <TextInput
                ref={searchField}
                type="search"
                size="sm"
                className="pl-8.5 max-md:h-10"
                aria-label="Search vault items"
                placeholder="Search vault items..."
                value={search}
                onChange={(event) => setSearch(event.target.value)}
              />
            </label>
            <button
              type="button"
              className="tlm-btn btn-secondary ml-auto"
              onClick={({ currentTarget }) => {
                rememberOpener(currentTarget, heading.current);
                lockVault();
              }}
            >
              <Lock className="tlm-i" />
              Lock Vault
            </button>
          </>
        )}
      </header>
      {view === 'open' && <OpenVault search={search} heading={heading} />}
      {view === 'checking' && <PageSpinner />}
      {view === 'unavailable' && (
        <VaultNotice icon={KeyRound} title="Vault Not Available">
          <p>
            Vault is not enabled for your company. Ask your admin to enable it in <CompanySettingsLink />.
          </p>
        </VaultNotice>
      )}
      {view === 'unknown' && (
        <VaultNotice icon={CloudOff} title="Couldn't check your vault" button="Try again" onPress={checkVaultStatus}>
          We couldn't reach the server to find out whether your vault is set up, so we don't want to guess. Your vault
          and its contents are unaffected. Try again in a moment.
        </VaultNotice>
      )}
      {view === 'new' && (
        <VaultNotice
          icon={KeyRound}
          title="Set up your master password"
          button="Initialize Vault"
          onPress={() => setDialog('initialize')}
        >
          Your projects may already have vaults. Before you can open them you need your own master password, which is
          what encrypts and decrypts everything on this device.
        </VaultNotice>
      )}
      {view === 'locked' && (
        <VaultNotice icon={Lock} title="Vault Locked" button="Unlock Vault" onPress={() => setDialog('unlock')}>
          Unlock your vault to view your saved credentials.
        </VaultNotice>
      )}
      <InitializeVaultModal isOpen={view === 'new' && dialog === 'initialize'} onClose={() => setDialog(undefined)} />
      <UnlockVaultModal isOpen={view === 'locked' && dialog === 'unlock'} onClose={() => setDialog(undefined)} />
    </main>
  );
}
