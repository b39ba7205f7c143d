/*
 * Decides whether the entries kept with a file, link or note can be shown, and loads them if so. A
 * guest, a locked vault and a missing project each end in a hint, checked in this order before
 * anything is loaded. Behind these checks, StoredEntries follows the loading and reports the
 * count. Once the list was ready it stays mounted, so a new entry that is being typed outlives a
 * later change of the status.
 */
import { type ReactNode, useLayoutEffect, useState } from 'react';
import type { Project } from '#core/records/project.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useVault } from '#core/vault/useVault.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { type OpenResource, useResourceVault } from '../entries/useResourceVault.ts';
import { VaultEntries } from './VaultEntries.tsx';

interface StoredEntriesProps extends OpenResource {
  /** Receives how many entries are listed, and undefined while there is no list. Always the same function. */
  readonly onCount?: (count: number | undefined) => void;
}

export interface ResourceVaultPanelProps extends Omit<StoredEntriesProps, 'projectId'> {
  readonly projectId: Project['id'] | null | undefined;
}

/** The logins and notes that are kept with a file, link or note of a project. */
export function ResourceVaultPanel({ projectId, ...props }: ResourceVaultPanelProps) {
  const { role } = useAppContext().state.userData ?? {};
  const { isUnlocked } = useVault();
  const { resource } = props;

  if (role === 'guest_user') {
    return <Hint title="Vault access is not available for guest users">Contact your administrator for access</Hint>;
  }
  if (!isUnlocked) {
    return <Hint title="Unlock vault to view secure fields">Click the vault button in the header to unlock</Hint>;
  }
  if (!projectId) return <Hint title="No project context available" />;
  // Another file has other entries, and none of the forms that are open here.
  const key = `${resource.resource_type} ${resource.id}`;
  return <StoredEntries key={key} {...props} projectId={projectId} />;
}

function StoredEntries({ onCount, ...resource }: StoredEntriesProps) {
  const { status, ...vault } = useResourceVault(resource);
  // Unopened entries count as well: 2 logins, 1 note and 1 unopened one make 4.
  const count = status === 'loading' ? undefined : vault.logins.length + vault.notes.length + vault.unopened;
  // The cleanup takes the count back when the panel goes. It also runs whenever onCount changes,
  // so a function made anew on each render would be called each time.
  useLayoutEffect(() => {
    onCount?.(count);
    return () => onCount?.(undefined);
  }, [count, onCount]);

  const [wasReady, setWasReady] = useState(false);
  const isReady = status === 'ready';
  // Setting state while rendering makes React render again at once, and the check of wasReady
  // keeps this from repeating without end. It never goes back to false here; only another key, and
  // with it a new StoredEntries, starts over.
  if (isReady && !wasReady) setWasReady(true);

  return (
    <>
      {status === 'loading' && resource.vaultKey && <Loading />}
      {!resource.vaultKey && !wasReady && <Loading text="Loading vault key..." />}
      {status === 'failed' && (
        <FailureNotice className="m-4" onRetry={vault.reload}>
          Couldn't load the logins and notes
        </FailureNotice>
      )}
      {(isReady || wasReady) && <VaultEntries {...vault} place={placeOf(resource)} isShutOut={!isReady} />}
    </>
  );
}

/**
 * The project "p1", the type "file" and the id 7 give "p1 file 7". The names of the forms below
 * build on this.
 */
const placeOf = ({ projectId, resource: { resource_type, id } }: OpenResource) => `${projectId} ${resource_type} ${id}`;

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
