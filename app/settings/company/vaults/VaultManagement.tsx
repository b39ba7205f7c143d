/*
 * Lets the company owner count the project vaults within reach and start a run that initializes
 * the others; anybody else reads a notice. The run lives in vaultRun, outside React, and is only
 * subscribed to here, whereas the summary is state of useVaultStatus and goes with the component.
 * Without a key at hand, the press on the button opens the unlock dialog first, and closing that
 * starts the run if a key is there by then.
 */
import { CircleCheck, Vault } from 'lucide-react';
import { useState, useSyncExternalStore } from 'react';
import { UnlockVaultModal } from '#components/vault/dialogs/UnlockVaultModal.tsx';
import { counted } from '#core/lib/counted.ts';
import { isOwner } from '#core/session/role.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { ownPublicKey } from '#core/vault/ownPublicKey.ts';
import { useVault } from '#core/vault/useVault.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { NoVaultPassword } from './NoVaultPassword.tsx';
import { useVaultStatus } from './useVaultStatus.ts';
import { VaultResults } from './VaultResults.tsx';
import { vaultRun } from './vaultRun.ts';

const TEXT =
  'Initialize vault access for all company projects at once. This allows you to manage passwords and credentials across your entire organization.';

/** Gives an owner the vaults of all the company's projects. */
export function VaultManagement() {
  const isForThem = useSelect('userData', isOwner);
  return (
    <SettingsCard title="Vault Management" Icon={Vault} text={TEXT}>
      {isForThem ? (
        <CompanyVaults />
      ) : (
        <p className="tlm-notice is-warning">Bulk vault initialization is only available to the company owner.</p>
      )}
    </SettingsCard>
  );
}

/**
 * A component of its own, so that its hooks run for the owner alone.
 */
function CompanyVaults() {
  const { isInitialized, statusUnknown, loading, checkVaultStatus } = useVault();
  // A plain read and no subscription: the value is as old as the last render.
  const hasKey = ownPublicKey() !== undefined;
  // The snapshot has to stay the same object until something changes, which holds because vaultRun
  // replaces its run and does not alter it.
  const run = useSyncExternalStore(vaultRun.subscribe, vaultRun.now);
  // Without a run this compares undefined with false and gives false. A finished run stays in
  // `run` with isOver true, so its results show while the buttons are free again.
  const isRunning = run?.isOver === false;
  const { summary, isChecking, check } = useVaultStatus();
  const [isUnlocking, setIsUnlocking] = useState(false);

  // The two notices exclude each other, as they need opposite values of statusUnknown; with a key,
  // or while loading, neither shows.
  return (
    <div className="grid gap-3">
      {!hasKey && !loading && statusUnknown && (
        <FailureNotice onRetry={checkVaultStatus}>Couldn't check your vault</FailureNotice>
      )}
      {!hasKey && !loading && !statusUnknown && !isInitialized && <NoVaultPassword />}
      <div className="flex flex-wrap gap-2">
        <BusyButton className="btn-secondary" isBusy={isChecking} isDisabled={isRunning} onClick={check}>
          {isChecking ? 'Checking...' : 'Check Vault Status'}
        </BusyButton>
        <BusyButton
          className="btn-secondary"
          isBusy={isRunning}
          isDisabled={!hasKey && !isInitialized}
          onClick={() => (hasKey ? vaultRun.begin() : setIsUnlocking(true))}
        >
          {isRunning ? 'Initializing Vaults...' : 'Initialize Vaults'}
        </BusyButton>
      </div>
      {summary && (
        <section aria-label="Vault Status Summary" className="rounded-control bg-canvas px-4 py-3">
          <h3 className="font-semibold">Vault Status Summary</h3>
          <p className="my-1.5 flex flex-wrap gap-x-5 gap-y-1">
            <span className="inline-flex items-center gap-1.5">
              <CircleCheck className="tlm-i tlm-i-14 text-success-ink" />
              {summary.open} you have access
            </span>
            <span className="inline-flex items-center gap-1.5">
              <Vault className="tlm-i tlm-i-14 text-info-ink" />
              {summary.closed} can be initialized
            </span>
          </p>
          {summary.closed > 0 && (
            <p className="text-12 text-ink-3">
              Click “Initialize Vaults” to set up vault access for the {counted(summary.closed, 'project')} without
              access.
            </p>
          )}
        </section>
      )}
      {run && <VaultResults run={run} />}
      <UnlockVaultModal
        isOpen={isUnlocking}
        onClose={() => {
          setIsUnlocking(false);
          // Asks for the key again, since hasKey still holds what was true when this handler was
          // rendered. If the dialog was closed without unlocking, there is no key and no run
          // begins.
          if (ownPublicKey()) vaultRun.begin();
        }}
      />
    </div>
  );
}
