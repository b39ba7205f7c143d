/*
 * Shows why a project's vault cannot be opened and offers the one step that helps: creating the
 * vault when there is none, or asking for access when it exists. Both steps run through
 * useSubmission, which supplies the busy state and the notice; a returned refusal means failure,
 * and returning nothing means it is dealt with. When an answer leaves doubt, settle checks what
 * the vault's status is now.
 */
import { useRef } from 'react';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { Project } from '#core/records/project.ts';
import { bootstrapVault, requestVaultAccess } from '#core/services/vault.ts';
import { ownPublicKey } from '#core/vault/ownPublicKey.ts';
import { useVault } from '#core/vault/useVault.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { useSubmission } from '#ui/forms/useSubmission.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { toastNotification, toastSuccess } from '#ui/toasts/toasts.ts';
import type { NoAccess, SharedItems } from './loadItems.ts';
import type { ProjectItemsState } from './useProjectItems.ts';

interface VaultAccessProps extends Pick<ProjectItemsState, 'settle'> {
  readonly projectId: Project['id'];
  readonly access: NoAccess;
  readonly onRequested: () => void;
}

/** Stands in place of a project's items for who cannot open its vault. */
export function VaultAccess({ projectId, access, onRequested, settle }: VaultAccessProps) {
  const vault = useVault();
  const card = useRef<HTMLDivElement>(null);
  const { running, run, notice } = useSubmission(card, 'Could not set up the vault');
  const isNew = access.status === 'needs_bootstrap';
  const isRequested = access.status === 'requested';
  const isBusy = running !== undefined;
  // aria-disabled does not stop clicks, so the click handler has to test this as well.
  const isOff = isBusy || isRequested;

  async function setUp(): Promise<Refusal | void> {
    // The new key is wrapped to this public key, so without one there is nothing to send and the
    // server is not asked.
    const publicKey = ownPublicKey();
    if (!publicKey) return { message: 'Unlock your vault first' };
    const key = vault.generateVaultKey();
    const answer = await bootstrapVault(projectId, vault.wrapVaultKeyFor(key, publicKey));
    // Kept only after the server has accepted it. Had somebody else set up the vault first, this
    // key would open none of its items.
    if (answer.success) vault.cacheFirstClassVaultKey(projectId, key);
    let found: SharedItems['status'] | undefined;
    // The check also notes the status it saw, because the result alone cannot tell 'needs_request'
    // from a vault that is still missing. If no status is seen, found stays undefined and the
    // attempt ends as a refusal.
    const isOpen = await settle(answer, ({ shared }) => (found = shared?.status) === 'ok');
    // A lost answer with an open vault counts as success. A plain refusal with status 'ok' or
    // 'needs_request' means that a vault exists after all, which is told as news and not as an
    // error.
    if (answer.success || (isOpen && isUnanswered(answer))) toastSuccess('Vault ready for this project');
    else if (found === 'ok' || found === 'needs_request') {
      toastNotification(answer.data?.error || 'Vault was just initialized by someone else');
    } else return { ...answer, message: 'Could not set up the vault' };
  }

  async function requestAccess(): Promise<Refusal | void> {
    const answer = await requestVaultAccess(projectId);
    if (answer.success) {
      // Changes the status on the spot, which turns the button off and relabels it without a
      // reload.
      onRequested();
      toastSuccess('Access requested — a teammate can grant it');
    } else if (!(await settle(answer, ({ shared }) => shared?.status === 'ok'))) {
      return { ...answer, message: 'Could not request access' };
    }
  }

  // With a reason from the server no button is offered.
  if (access.reason) return <p className="tlm-card p-4 text-ink-2">{access.reason}</p>;
  return (
    <div ref={card} className="tlm-card p-4">
      <p className="mb-3 text-ink-2">
        {isNew
          ? 'No vault has been set up for this project yet. Create one — a fresh key is generated in your browser and wrapped to your public key. The server never sees it.'
          : "This project's vault exists but you don't have a key yet."}
      </p>
      {notice && <FailureNotice className="mb-3">{notice}</FailureNotice>}
      <button
        type="button"
        className="tlm-btn btn-secondary"
        aria-disabled={isOff} // so that it keeps the focus
        aria-busy={isBusy}
        onClick={() => !isOff && void run('access', isNew ? setUp : requestAccess)}
      >
        {isNew ? 'Set up vault for this project' : isRequested ? 'Access requested' : 'Request access'}
      </button>
    </div>
  );
}
