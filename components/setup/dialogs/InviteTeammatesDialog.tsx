import { Users } from 'lucide-react';
import { keptAsText } from '#core/api/createOnce.ts';
import { counted } from '#core/lib/counted.ts';
import { findFaultyEmails, parseInviteEmails, withoutEmail, withoutNames } from '#core/lib/typedEmails.ts';
import type { CompanyRole } from '#core/records/person.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { TextField } from '#ui/forms/TextField.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import type { SetupDialogProps } from '../setupDialogs.ts';
import { CardDialog } from './CardDialog.tsx';
import { markCard } from './finishCard.ts';
import { describeRefused, inviteOneByOne, type InviteTokens } from './inviteOneByOne.ts';
import { RoleButtons } from './RoleButtons.tsx';

interface Form {
  readonly emails: string;
  readonly role: CompanyRole;
}

const TITLE = 'Get your team on Tallowmere';
const BLANK: Form = { emails: '', role: 'user' };
const PARTS = [
  { label: 'Emails', fields: ['emails'] as const },
  { label: 'Role', fields: ['role'] as const, words: () => '' },
];

/** Invites people to the company. Who can't be invited stays in the field, with the reason. */
export default function InviteTeammatesDialog(props: SetupDialogProps) {
  return (
    <FadeOut isOpen={props.isOpen} ms={300}>
      <InviteForm {...props} />
    </FadeOut>
  );
}

function InviteForm({ onClose, onResolved }: SetupDialogProps) {
  const [{ emails: text, role }, change, draft] = useFormDraft(TITLE, BLANK, { parts: PARTS });
  const emails = parseInviteEmails(text);

  async function send(): Promise<Refusal | void> {
    let left = withoutNames(text);
    const { invited, refused } = await inviteOneByOne({
      emails,
      role,
      unanswered: keptAsText<InviteTokens>(draft.sent),
      onInvited(email) {
        left = withoutEmail(left, email);
        change({ emails: left }); // at once: a page that ends now must not invite them again
      },
    });
    if (invited > 0) {
      toastSuccess(`Invited ${counted(invited, 'teammate')}.`);
      await markCard('invite-teammates', onResolved);
      if (left === '') {
        draft.beginAnew();
        return onClose();
      }
    } else if (refused.length > 0) {
      toastError("Couldn't send invitations. Check the email addresses and try again.");
    }
    const faulty = findFaultyEmails(left).map((email) => ({ email, reason: 'This is no e-mail address.' }));
    const reasons = describeRefused([...refused, ...faulty]);
    return reasons ? { errors: { emails: reasons } } : undefined;
  }

  return (
    <CardDialog
      title={TITLE}
      icon={Users}
      isChanged={text.trim() !== ''}
      draft={draft}
      onClose={onClose}
      save={send}
      saveLabel={emails.length > 1 ? `Send ${emails.length} invitations` : 'Send invitation'}
      canSave={emails.length > 0}
      note={
        "You can invite more teammates any time under Settings → Import Projects → Invite team, or from a specific project's People tab."
      }
    >
      <TextField
        name="emails"
        label="Emails — comma or line-separated"
        placeholder="ana@example.com, ben@example.com"
        rows={4}
        isFocused
        value={text}
        fault={
          text.trim() !== '' && emails.length === 0
            ? 'No valid email addresses detected. Each address needs to look like ana@example.com.'
            : undefined
        }
        onChange={(typed) => change({ emails: typed })}
      />
      <RoleButtons role={role} onChoose={(chosen) => change({ role: chosen })} />
    </CardDialog>
  );
}
