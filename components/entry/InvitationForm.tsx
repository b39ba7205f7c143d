import { useCallback, useEffect, useState } from 'react';
import { Link, useNavigate } from 'react-router';
import { NO_ANSWER } from '#core/api/noAnswer.ts';
import { signInPath } from '#core/navigation/signInPath.ts';
import type { Invitation } from '#core/records/person.ts';
import type { ServiceFailure, ServiceResult, ServiceSuccess } from '#core/records/result.ts';
import type { Acceptance } from '#core/services/signIn.ts';
import { useLatest } from '#ui/hooks/useLatest.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { EntryCard, type EntryCardProps } from './EntryCard.tsx';
import { EntryField } from './EntryField.tsx';
import { EntryForm } from './EntryForm.tsx';
import { useMailedLink } from './useMailedLink.ts';

interface InvitationFormProps<Joined extends object> extends Pick<EntryCardProps, 'isPlain'> {
  readonly lookUp: (email: string, token: string) => Promise<ServiceResult<{ data: Invitation }>>;
  readonly accept: (data: Acceptance) => Promise<ServiceResult<Joined>>;
  /** The page that comes after signing in; else the one that everybody begins with. */
  readonly nextPage?: (joined: ServiceSuccess<Joined>, name: string) => string;
}

const TITLE = 'Accept Invitation';

/** Where somebody who was invited chooses a name and a password. It does not sign them in: that comes next. */
export function InvitationForm<Joined extends object>({
  lookUp,
  accept,
  nextPage,
  ...look
}: InvitationFormProps<Joined>) {
  const { token, email } = useMailedLink();
  const navigate = useNavigate();
  const beginLookUp = useLatest();
  const [invitation, setInvitation] = useState<ServiceResult<{ data: Invitation }>>();

  const isComplete = token !== '' && email !== '';
  const lookItUp = useCallback(() => {
    if (!isComplete) return;
    const isLatest = beginLookUp();
    void lookUp(email, token).then((answer) => isLatest() && setInvitation(answer));
  }, [beginLookUp, lookUp, isComplete, email, token]);
  useEffect(lookItUp, [lookItUp]);
  const lookAgain = () => {
    setInvitation(undefined);
    lookItUp();
  };

  async function join(typed: (field: string) => string) {
    const name = typed('name');
    const answer = await accept({ token, email, name, password: typed('password') });
    if (!answer.success) return answer.errors ?? { form: reasonOf(answer) };
    const company = invitation?.success ? invitation.data.company : undefined;
    const state = { email, company, reason: 'Invitation accepted. Sign in to begin.' };
    void navigate(nextPage ? signInPath(nextPage(answer, name)) : '/login', { replace: true, state });
    return 'done';
  }

  const refusal = isComplete ? refusalIn(invitation) : 'This link is not complete. Open it again from the mail.';
  if (refusal) {
    return (
      <EntryCard title={TITLE} {...look}>
        <FailureNotice>{refusal}</FailureNotice>
        <Link to="/login" className="tlm-btn btn-secondary btn-lg">
          Sign In
        </Link>
      </EntryCard>
    );
  }

  return (
    <EntryForm title={TITLE} action="Accept Invite" busyAction="Accepting…" onSubmit={join} {...look}>
      <EntryField
        label="Email address:"
        name="email"
        type="email"
        autoComplete="username"
        value={email}
        readOnly
        placeholder="Enter email"
      />
      <EntryField label="Name:" name="name" autoComplete="name" required isFocused placeholder="Name" />
      <EntryField
        label="Password:"
        name="password"
        type="password"
        autoComplete="new-password"
        required
        placeholder="Enter password"
      />
      <Inviter invitation={invitation} onRetry={lookAgain} />
    </EntryForm>
  );
}

interface InviterProps {
  readonly invitation: ServiceResult<{ data: Invitation }> | undefined;
  readonly onRetry: () => void;
}

function Inviter({ invitation, onRetry }: InviterProps) {
  if (!invitation) return <div className="tlm-skeleton h-[72px]" />;
  if (!invitation.success) return <FailureNotice onRetry={onRetry}>{NO_ANSWER}</FailureNotice>;
  const { company, company_user } = invitation.data;
  return <EntryField label={`${company_user} has invited you to company`} name="company" value={company} readOnly />;
}

/** Why there is no such invitation; nothing when the server could not say, and may be asked again. */
function refusalIn(answer: ServiceResult | undefined): string | undefined {
  return answer?.success === false && !(Number(answer.status) >= 500) ? answer.message : undefined;
}

function reasonOf({ status, message = '' }: ServiceFailure): string {
  if (status === undefined) return 'An error occurred while accepting the invite.';
  return `${message} Error while handling the acceptance of an invitation. Please contact admin.`.trim();
}
