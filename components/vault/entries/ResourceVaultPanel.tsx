/*
 * Shows either a hint why the vault cannot be used here or the entries themselves. Guests, a
 * locked vault and a lacking project are turned away in this order, and only then is `OpenVault`
 * mounted, whose hook supplies the entries. From there the status and the key decide between
 * spinner, failure notice and list, and the number of entries is reported to the caller.
 */
import { type ReactNode, useLayoutEffect, useState } from 'react';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useVault } from '#core/vault/useVault.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import type { ResourceVaultProps } from './entries.ts';
import { useResourceVault } from './useResourceVault.ts';
import { VaultEntries } from './VaultEntries.tsx';

/** The logins and notes that are kept with a file, link or note of a project. */
export function ResourceVaultPanel(props: ResourceVaultProps) {
  const { role } = useAppContext().state.userData ?? {};
  const { isUnlocked } = useVault();
  const { resource, projectId } = props;

  if (role === 'guest_user') {
    return <Hint title="Vault access is not available for guest users">Contact your administrator for access</Hint>;
  }
  if (!isUnlocked) {
    return <Hint title="Unlock vault to view secure fields">Click the vault button in the header to unlock</Hint>;
  }
  if (!projectId) return <Hint title="No project context available" />;
  // Another file has other entries, and none of the forms that are open here.
  return <OpenVault key={`${resource.resource_type} ${resource.id}`} {...props} />;
}

function OpenVault(props: ResourceVaultProps) {
  const { status, ...vault } = useResourceVault(props);
  const { vaultKey, onCount } = props;
  // Undefined means not known yet, which differs from 0. Entries that the key does not open count
  // too: 2 logins, 1 note and 1 unopened give 4.
  const count = status === 'loading' ? undefined : vault.logins.length + vault.notes.length + vault.unopened;
  useLayoutEffect(() => {
    onCount?.(count);
    // Runs before each new count and on unmounting, so no old number stays behind after a lock or
    // a change of file.
    return () => onCount?.(undefined);
  }, [count, onCount]);

  // Stays true once the entries were ready, so that `VaultEntries` and its open forms remain
  // mounted, though shut out, when a later read fails. It is set during rendering, and the check
  // for `!wasReady` keeps that from repeating endlessly.
  const [wasReady, setWasReady] = useState(false);
  const isReady = status === 'ready';
  if (isReady && !wasReady) setWasReady(true);

  return (
    <>
      {status === 'loading' && vaultKey && <Loading />}
      {!vaultKey && !wasReady && <Loading text="Loading vault key..." />}
      {status === 'failed' && (
        <FailureNotice className="m-4" onRetry={vault.reload}>
          Couldn't load the logins and notes
        </FailureNotice>
      )}
      {(isReady || wasReady) && <VaultEntries {...vault} isShutOut={!isReady} />}
    </>
  );
}

function Hint({ title, children }: { readonly title: string; readonly children?: ReactNode }) {
  return (
    <p className="px-6 py-4 text-center text-ink-3">
      <strong className="block font-medium text-ink">{title}</strong>
      {children}
    </p>
  );
}

function Loading({ text }: { readonly text?: string }) {
  return (
    <p role="status" className="flex items-center justify-center gap-2 px-6 py-4 text-ink-3">
      <Spinner />
      {text ?? <span className="tlm-sr">Loading</span>}
    </p>
  );
}
