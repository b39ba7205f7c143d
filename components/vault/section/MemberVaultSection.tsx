/*
 * Boils the person's own vault and their access to the project's vault down to one state, and
 * shows the line, button or entries that fit it. A missing or locked vault of their own outranks
 * whatever the project says. The project's key comes from the access hook and goes to the panel;
 * the panel and the entry count both hand it back through dropKey when the server refuses. The
 * panel also reports how many entries it lists, which replaces the count of shared ones.
 */
import { type ReactNode, useMemo, useState } from 'react';
import type { VaultSectionProps } from '#components/files/viewer/viewerDock.ts';
import { initializeNewVault } from '#core/vault/initializeNewVault.ts';
import { useVault } from '#core/vault/useVault.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { toastError } from '#ui/toasts/toasts.ts';
import { InitializeVaultModal } from '../dialogs/InitializeVaultModal.tsx';
import { UnlockVaultModal } from '../dialogs/UnlockVaultModal.tsx';
import { ResourceVaultPanel } from '../panel/ResourceVaultPanel.tsx';
import type { ProjectAccess } from './findProjectAccess.ts';
import { useEntryCount } from './useEntryCount.ts';
import { useProjectAccess } from './useProjectAccess.ts';
import { VaultFrame } from './VaultFrame.tsx';

const noun = (count: number) => (count === 1 ? 'item' : 'items');

type State = ProjectAccess['state'] | 'unknown' | 'not_initialized' | 'locked';

/**
 * A state without an entry adds nothing to the bar; "denied" is told in the body alone.
 */
const NOTES: { readonly [Name in State]?: string } = {
  not_initialized: 'Not Initialized',
  locked: 'Locked',
  no_access: 'No Access',
  requested: 'Pending',
};

/** For everybody but guests: shows the entries, or what is missing to read them. */
export function MemberVaultSection({ projectId, id, type, ...folding }: VaultSectionProps) {
  const vault = useVault();
  // Stays the same object while id and type do, so that a render for another reason doesn't hand
  // the panel a new resource.
  const resource = useMemo(() => ({ id, resource_type: type }), [id, type]);
  const place = `${type} ${id}`;
  const { access, dropKey, askAgain, requestAccess, isRequesting } = useProjectAccess(projectId, place);
  const { count, areListed, onCount } = useEntryCount(resource, dropKey);
  // False at zero, so that the lines below fall back to words without a number.
  const items = count > 0 && `${count} vault ${noun(count)}`;
  const [dialog, setDialog] = useState<'initialize' | 'unlock'>();
  const closeDialog = () => setDialog(undefined);

  const [isSettingUp, setIsSettingUp] = useState(false);
  async function setUp() {
    setIsSettingUp(true);
    const result = await initializeNewVault(projectId);
    setIsSettingUp(false);
    if (!result.success) toastError(result.error);
    // Runs after a failure as well, so that the line shows how the project stands now.
    askAgain(); // a colleague may have been quicker
  }

  // The project's answer counts only while the person's vault is unlocked; without a vault of
  // their own, the block below overrides this.
  let state: State = vault.isUnlocked ? access.state : 'locked';
  if (!vault.isInitialized) {
    // With a dialog open, a loading vault doesn't count as starting, so the line behind the dialog
    // stays "not initialized" and doesn't turn into a spinner.
    const isStarting = vault.loading && dialog === undefined;
    state = vault.statusUnknown ? 'unknown' : isStarting ? 'loading' : 'not_initialized';
  }

  // The panel stays when the vault is taken from the person, with what they were about to add. A lock ends it.
  const [openedPanel, setOpenedPanel] = useState<string>();
  const panelKey = `${projectId} ${place}`;
  // Access opens the panel, and from then on an unlocked vault is enough to keep it for the same
  // project and resource. After a lock openedPanel is cleared, so access has to be found again
  // first.
  const hasPanel = state === 'has_access' || (vault.isUnlocked && openedPanel === panelKey);
  // Set while rendering, so React renders again before anything is shown. It settles after one
  // round: for "7 file 1" with access, openedPanel becomes that key and both sides of the
  // comparison are true.
  if (hasPanel !== (openedPanel === panelKey)) setOpenedPanel(hasPanel ? panelKey : undefined);

  // Functions, so that only the content of the present state is built. The type demands an entry
  // for each state.
  const content: { readonly [Name in State]: () => ReactNode } = {
    unknown: () => (
      <FailureNotice className="m-4" onRetry={vault.checkVaultStatus}>
        Couldn't check your vault
      </FailureNotice>
    ),
    not_initialized: () => (
      <Line text={`${items || 'Vault items'} — Initialize Vault to access`}>
        <button type="button" className="tlm-btn btn-primary" onClick={() => setDialog('initialize')}>
          Initialize Vault
        </button>
      </Line>
    ),
    locked: () => (
      <Line text={`${items || 'Vault items'} — Unlock Vault to view`}>
        <button type="button" className="tlm-btn btn-primary" onClick={() => setDialog('unlock')}>
          Unlock Vault
        </button>
      </Line>
    ),
    loading: () => (
      <Line>
        <Spinner /> Checking vault access...
      </Line>
    ),
    failed: () => (
      <FailureNotice className="m-4" onRetry={askAgain}>
        Couldn't open the vault of this project
      </FailureNotice>
    ),
    no_vault: () => (
      <Line text="No vault configured for this project">
        <button type="button" className="tlm-btn btn-primary" disabled={isSettingUp} onClick={() => void setUp()}>
          {isSettingUp ? 'Setting up...' : 'Set up vault'}
        </button>
      </Line>
    ),
    // The panel stands outside this table, so it stays mounted when the state moves on from here
    // and a line appears above it.
    has_access: () => null,
    no_access: () => (
      <Line text={`${items || 'Vault items available'} — You need access to view them`}>
        <button type="button" className="tlm-btn btn-primary" disabled={isRequesting} onClick={requestAccess}>
          {isRequesting ? 'Requesting...' : 'Request Access'}
        </button>
      </Line>
    ),
    requested: () => <Line text={items || 'Vault items available'}>Access Requested — waiting for approval</Line>,
    denied: () => <Line text={items || 'Vault items available'}>Access request was denied</Line>,
  };

  // With access, the frame counts as loading until the panel has handed in its number. The panel's
  // key gives another project or resource a fresh panel. The dialogs stand outside the frame,
  // whose body is hidden when folded.
  return (
    <>
      <VaultFrame
        {...folding}
        note={NOTES[state]}
        badge={count > 0 && `${count} ${noun(count)}`}
        isLoading={state === 'loading' || (state === 'has_access' && !areListed)}
      >
        {content[state]()}
        {hasPanel && (
          <ResourceVaultPanel
            key={panelKey}
            resource={resource}
            projectId={projectId}
            vaultKey={access.key}
            onRefused={dropKey}
            onCount={onCount}
          />
        )}
      </VaultFrame>
      <InitializeVaultModal isOpen={dialog === 'initialize'} onClose={closeDialog} />
      <UnlockVaultModal isOpen={dialog === 'unlock'} onClose={closeDialog} />
    </>
  );
}

function Line({ text, children }: { readonly text?: string; readonly children?: ReactNode }) {
  return (
    <div className="flex flex-wrap items-center justify-center gap-x-4 gap-y-2 px-4 py-5 text-ink-2">
      {text && <span>{text}</span>}
      {children}
    </div>
  );
}
