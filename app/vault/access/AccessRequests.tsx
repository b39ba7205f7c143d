import { useState } from 'react';
import { Avatar } from '#components/people/Avatar.tsx';
import { useProjectName } from '#components/projects/useProjectName.ts';
import type { VaultAccessRequest } from '#core/records/vault.ts';
import { answerVaultRequest } from '#core/services/vault.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useVault } from '#core/vault/useVault.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { grantAccess } from './grantAccess.ts';

interface AccessRequestsProps {
  readonly requests: readonly VaultAccessRequest[];
  readonly onAnswered: (id: VaultAccessRequest['id']) => void;
  /** Somebody else may have answered it. */
  readonly onFailure: () => void;
}

/** Who asks for the key to a vault that the person can open. */
export function AccessRequests({ requests, ...answers }: AccessRequestsProps) {
  if (requests.length === 0) return null;
  return (
    <section aria-labelledby="vault_requests" className="rounded-card bg-primary-tint">
      <h2 id="vault_requests" className="px-4 pt-3 font-semibold">
        Pending Access Requests ({requests.length})
      </h2>
      <ul className="divide-y divide-line">
        {requests.map((request) => (
          <AccessRequest key={request.id} request={request} {...answers} />
        ))}
      </ul>
    </section>
  );
}

interface AccessRequestProps extends Pick<AccessRequestsProps, 'onAnswered' | 'onFailure'> {
  readonly request: VaultAccessRequest;
}

function AccessRequest({ request, onAnswered, onFailure }: AccessRequestProps) {
  const { id, requester_user_id, requester_name: name, requester_email, project_name } = request;
  const vault = useVault();
  const project = useProjectName(request.vault_id) ?? project_name;
  const person = useAppContext().state.company_users.find(({ user_id }) => user_id === requester_user_id);
  const [busy, setBusy] = useState<'grant' | 'deny'>();

  const grant = async () => {
    if (busy) return;
    setBusy('grant');
    const failure = await grantAccess(request, vault);
    setBusy(undefined);
    if (failure) {
      toastFailure(failure, 'Failed to grant access');
      return onFailure();
    }
    toastSuccess(`Access granted to ${name}`);
    onAnswered(id);
  };

  const deny = async () => {
    if (busy) return;
    setBusy('deny');
    const answer = await answerVaultRequest(id, 'denied');
    setBusy(undefined);
    if (!answer.success) {
      toastFailure(answer, 'Failed to deny request');
      return onFailure();
    }
    toastSuccess(`Request from ${name} denied`);
    onAnswered(id);
  };

  return (
    <li className="flex min-h-13 flex-wrap items-center gap-x-3 gap-y-2 px-4 py-2">
      <Avatar name={name} color={person?.color} imageUrl={person?.image_url || person?.avatar_url} aria-hidden />
      <div className="min-w-0 flex-[1_1_60%] wrap-anywhere sm:flex-1">
        <span className="font-medium">{name}</span>
        <small className="block text-12 text-ink-2">
          {requester_email} — {project}
        </small>
      </div>
      <div role="group" aria-label={`Request from ${name}`} className="flex gap-2 max-sm:w-full max-sm:*:flex-1">
        <button
          ref={passFocusOn}
          type="button"
          className="tlm-btn btn-secondary"
          aria-busy={busy === 'deny'}
          aria-disabled={busy !== undefined}
          onClick={() => void deny()}
        >
          {busy === 'deny' && <Spinner />}
          Deny
        </button>
        <button
          ref={passFocusOn}
          type="button"
          className="tlm-btn btn-primary"
          aria-busy={busy === 'grant'}
          aria-disabled={busy !== undefined}
          onClick={() => void grant()}
        >
          {busy === 'grant' ? 'Granting...' : 'Grant'}
        </button>
      </div>
    </li>
  );
}
