import { Send } from 'lucide-react';
import { useState } from 'react';
import { isEqualObject } from '#core/lib/equality.ts';
import type { InviteReport } from '#core/records/person.ts';
import { inviteTeamBulk } from '#core/services/members.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { takeFocus } from '#ui/overlay/takeFocus.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { InviteeRows } from './InviteeRows.tsx';
import { BLANK_INVITEE, canBeInvited, countInvites, type Invitee, type KnownAddress, toInvitees } from './invitees.ts';
import { InviteResults } from './InviteResults.tsx';

interface InviteTeamModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** Whom the dialog is filled with when it opens. */
  readonly initialEmails?: readonly KnownAddress[];
  readonly heading?: string;
}

/** Invites several people to the current company, then tells what happened to each address. */
export function InviteTeamModal({ isOpen, ...props }: InviteTeamModalProps) {
  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <InviteDialog {...props} />
    </FadeOut>
  );
}

function InviteDialog({ onClose, initialEmails = [], heading = 'Invite team' }: Omit<InviteTeamModalProps, 'isOpen'>) {
  const [known] = useState(() => toInvitees(initialEmails));
  const [invitees, setInvitees] = useState<readonly Invitee[]>(known.length > 0 ? known : [BLANK_INVITEE]);
  const [report, setReport] = useState<InviteReport>();
  const [isSending, setIsSending] = useState(false);
  const ready = invitees.filter(canBeInvited);
  const typed = invitees.filter(({ email, name }) => email || name);
  const close = useUnsavedChangesGuard(!report && !isEqualObject(typed, known), onClose);

  async function send() {
    setIsSending(true);
    const answer = await inviteTeamBulk(ready);
    setIsSending(false);
    if (!answer.success) return toastFailure(answer, 'Bulk invite failed.');
    setReport(answer);
    toastSuccess(countInvites(answer.totals));
  }

  return (
    <Dialog name={heading} isBusy={isSending} onClose={close} className="max-h-[calc(100dvh-32px)] w-[720px]">
      <DialogHead title={heading} isBusy={isSending} onClose={close} />
      <div className="tlm-scrollbar flex flex-col gap-4 overflow-y-auto px-6 py-4">
        {report ? (
          <InviteResults report={report} />
        ) : (
          <InviteeRows invitees={invitees} onChange={setInvitees} disabled={isSending} />
        )}
      </div>
      <div className="tlm-dialog-foot">
        <button
          ref={report && takeFocus}
          type="button"
          className="tlm-btn btn-secondary"
          disabled={isSending}
          onClick={close}
        >
          {report ? 'Done' : 'Cancel'}
        </button>
        {!report && (
          <button
            type="button"
            className="tlm-btn btn-primary min-w-24"
            disabled={isSending || ready.length === 0}
            aria-busy={isSending}
            onClick={() => void send()}
          >
            {isSending ? (
              <Spinner />
            ) : (
              <>
                <Send className="tlm-i" /> Invite {ready.length}
              </>
            )}
          </button>
        )}
      </div>
    </Dialog>
  );
}
