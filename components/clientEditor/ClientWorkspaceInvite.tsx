/*
 * Asks the server how things stand with the company kept for a client, and shows the matching
 * state: a message, a note that the client has taken over, a form for an invitation, or the open
 * offer. The form and the offer each send their own request after a confirmation and then call
 * `reload`. They don't switch the view themselves: only the new answer decides which state is
 * shown next.
 */
import { Check } from 'lucide-react';
import { useState } from 'react';
import { readInstant } from '#core/lib/time.ts';
import type { ClaimOffer, Client } from '#core/records/client.ts';
import { cancelClaimInvite, getClaimInvite } from '#core/services/claims.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { offerWorkspace } from './offerWorkspace.ts';

interface ClientWorkspaceInviteProps {
  readonly client: Pick<Client, 'id' | 'name'>;
}

/** Offers a client the company that is kept for it. */
export function ClientWorkspaceInvite({ client }: ClientWorkspaceInviteProps) {
  const { data, failure, reload } = useRequest(String(client.id), (signal) => getClaimInvite(client.id, signal));
  // Not even the heading appears before there is an answer or a failure. The comparison with
  // `undefined` lets an empty failure text count as a failure, too.
  if (!data && failure === undefined) return null;
  return (
    <section>
      <h3 className="text-14 font-semibold">Their own workspace</h3>
      {failure !== undefined && (
        <FailureNotice className="mt-2" onRetry={reload}>
          {failure}
        </FailureNotice>
      )}
      {data?.state === 'no_company' && <p className="text-12 text-ink-3">{data.message}</p>}
      {data?.state === 'taken' && (
        <p className="mt-1 flex items-start gap-2">
          <Check className="mt-0.5 tlm-i text-success-ink" />
          {client.name} runs this company themselves.
        </p>
      )}
      {data?.state === 'available' && <Invitation client={client} reload={reload} />}
      {data?.state === 'invited' && <OpenOffer client={client} invite={data.invite} reload={reload} />}
    </section>
  );
}

interface StateProps extends ClientWorkspaceInviteProps {
  readonly reload: () => Promise<void>;
}

function Invitation({ client, reload }: StateProps) {
  const [typed, setTyped] = useState('');
  const [isBusy, setIsBusy] = useState(false);
  const email = typed.trim();
  // Goes by the trimmed address, so blanks alone don't count as an unsaved change.
  useUnsavedChangesGuard(email !== '');
  const name = client.name || 'this client';

  async function send() {
    // The button is disabled during a request, but Enter in the field still gets here.
    if (isBusy) return;
    if (!email) return toastError('Who should it go to?');
    // The address was read when this drawing was made, so the question, the request and the toast
    // all name the same one.
    const isSure = await confirmed({
      title: `Offer ${name} to ${email}?`,
      message: `Whoever gets this mail can take ${name} over and run it as a workspace of their own.`,
      confirmLabel: 'Send invite',
      danger: false,
    });
    if (!isSure) return;
    setIsBusy(true);
    const answer = await offerWorkspace(client.id, email);
    setIsBusy(false);
    if (answer.success) {
      toastSuccess(`Sent to ${email}.`);
      // Emptied only on success: after a failure the address is still there for another try, and
      // the guard against losing it stays on.
      setTyped('');
    } else toastFailure(answer, "Couldn't send that");
    void reload(); // a colleague may have made an offer meanwhile
  }

  return (
    <>
      <p className="text-12 wrap-anywhere text-ink-3">
        Invite {name} to run their own Tallowmere workspace. They get their own users and projects, and the work you
        share with them stays shared.
      </p>
      <div className="mt-2 flex gap-2">
        <TextInput
          type="email"
          size="sm"
          className="min-w-0 flex-1"
          aria-label="Who should it go to?"
          placeholder="Who should it go to?"
          value={typed}
          onChange={({ target }) => setTyped(target.value)}
          onKeyDown={(event) => {
            // While a character is being composed, as with Japanese input, Enter confirms the
            // character and must not send the invitation.
            if (event.key !== 'Enter' || isComposing(event.nativeEvent)) return;
            event.preventDefault(); // the form around it would save the client
            void send();
          }}
        />
        <button type="button" className="tlm-btn btn-secondary" disabled={isBusy} onClick={() => void send()}>
          {isBusy ? 'Sending…' : 'Send invite'}
        </button>
      </div>
    </>
  );
}

function OpenOffer({ client, invite, reload }: StateProps & Pick<ClaimOffer, 'invite'>) {
  const [isBusy, setIsBusy] = useState(false);
  // Without a date this is `undefined`, and the part about expiry is left out. Otherwise it is the
  // day alone, written as the browser's language has it.
  const expiry = readInstant(invite?.expires_at)?.toDate().toLocaleDateString();

  async function withdraw() {
    const isSure = await confirmed({
      title: 'Withdraw the offer?',
      message: 'The link stops working immediately.',
      confirmLabel: 'Withdraw',
    });
    // Until the person agrees, neither the busy state nor the offer is touched.
    if (!isSure) return;
    setIsBusy(true);
    const answer = await cancelClaimInvite(client.id);
    setIsBusy(false);
    if (!answer.success) toastFailure(answer, "Couldn't withdraw that");
    // Asks again after a failure, too, since the offer may have changed in the meantime; if it is
    // gone, the answer replaces this line with another state.
    void reload();
  }

  return (
    <p className="mt-1 flex items-center gap-2">
      <span className="min-w-0 flex-1 wrap-anywhere">
        Invited {invite?.email} {expiry && <span className="text-ink-3">· expires {expiry}</span>}
      </span>
      <button type="button" className="tlm-btn btn-secondary" disabled={isBusy} onClick={() => void withdraw()}>
        Withdraw
      </button>
    </p>
  );
}
