/*
 * Draws the two buttons at the end of an invitation's row and shows which of them is at work. Both
 * clicks go through `begin`, which keeps one `busy` state for the row, so a running resend holds
 * back a delete as well. What is sent comes from outside, as `InviteSteps`.
 */
import { useState } from 'react';
import type { PendingInvite } from '#core/records/person.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';

export interface InviteSteps {
  readonly onResend: (invite: PendingInvite) => Promise<void>;
  readonly onDelete: (invite: PendingInvite) => Promise<void>;
}

interface InviteActionsProps extends InviteSteps {
  readonly invite: PendingInvite;
}

/** Sends an invitation again, or takes it back. */
export function InviteActions({ invite, onResend, onDelete }: InviteActionsProps) {
  const [busy, setBusy] = useState<'resend' | 'delete'>();
  const begin = (name: 'resend' | 'delete', step: InviteSteps['onResend']) => async () => {
    if (busy) return;
    setBusy(name);
    // A step has to resolve after a failure too, as those of `useInviteSteps` do by a toast, since
    // `busy` is cleared only afterwards.
    await step(invite);
    setBusy(undefined);
  };
  const whose = <span className="tlm-sr"> the invitation of {invite.name || invite.email}</span>;
  return (
    <span className="flex justify-end max-md:-my-2">
      <BusyButton className="btn-ghost" isBusy={busy === 'resend'} onClick={() => void begin('resend', onResend)()}>
        Resend{whose}
      </BusyButton>
      <BusyButton
        className="btn-ghost text-danger-ink"
        isBusy={busy === 'delete'}
        onClick={() => void begin('delete', onDelete)()}
      >
        Delete{whose}
      </BusyButton>
    </span>
  );
}
