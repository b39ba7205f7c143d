import { Send } from 'lucide-react';
import { useState } from 'react';
import { isEqualObject } from '#core/lib/equality.ts';
import type { InviteReport } from '#core/records/person.ts';
import { inviteTeamBulk } from '#core/services/members.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import type { FormPart } from '#ui/forms/formChanges.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { InviteeRows } from './InviteeRows.tsx';
import {
  BLANK_INVITEE,
  canBeInvited,
  countInvites,
  type Invitee,
  type KnownAddress,
  lacksAddress,
  NO_ADDRESS,
  toInvitees,
} from './invitees.ts';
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

interface Form {
  readonly invitees: readonly Invitee[];
}

const PARTS: readonly FormPart<Form>[] = [
  {
    label: 'Invitations',
    fields: ['invitees'],
    words: ({ invitees }) => invitees.flatMap(({ email, name }) => email || name || []).join(', '),
  },
];

function InviteDialog({ onClose, initialEmails = [], heading = 'Invite team' }: Omit<InviteTeamModalProps, 'isOpen'>) {
  const [known] = useState(() => toInvitees(initialEmails));
  const [first] = useState<Form>({ invitees: known.length > 0 ? known : [BLANK_INVITEE] });
  const [{ invitees }, change, draft] = useFormDraft('Invite team', first, { parts: PARTS });
  const [report, setReport] = useState<InviteReport>();
  const ready = invitees.filter(canBeInvited);
  const typed = invitees.filter(({ email, name }) => email || name);

  async function send() {
    if (invitees.some(lacksAddress)) return { errors: { email: NO_ADDRESS } }; // each such row says so itself
    const answer = await inviteTeamBulk(ready);
    if (!answer.success) return answer;
    setReport(answer);
    draft.forget();
    toastSuccess(countInvites(answer.totals));
  }

  return (
    <FormDialog
      title={heading}
      className="max-h-[calc(100dvh-32px)] w-[720px]"
      isChanged={!report && !isEqualObject(typed, known)}
      draft={draft}
      onClose={onClose}
      cancelLabel={report ? 'Done' : 'Cancel'}
      save={report ? undefined : send}
      saveLabel={
        <>
          <Send className="tlm-i" /> Invite {ready.length}
        </>
      }
      canSave={ready.length > 0}
      failureText="Bulk invite failed."
    >
      {report ? (
        <InviteResults report={report} />
      ) : (
        <InviteeRows invitees={invitees} onChange={(invitees) => change({ invitees })} />
      )}
    </FormDialog>
  );
}
