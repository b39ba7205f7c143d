import { Link, useNavigate } from 'react-router';
import { isUnreachable } from '#core/api/isUnanswered.ts';
import { NO_ANSWER } from '#core/api/noAnswer.ts';
import { signInPath } from '#core/navigation/signInPath.ts';
import type { Invitation } from '#core/records/person.ts';
import type { ServiceFailure, ServiceResult, ServiceSuccess } from '#core/records/result.ts';
import type { Acceptance } from '#core/services/signIn.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { refusalAsAnswer } from '#ui/loading/refusalAsAnswer.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { EntryCard, type EntryCardProps } from './EntryCard.tsx';
import { EntryField } from './EntryField.tsx';
import { EntryForm } from './EntryForm.tsx';
import { useMailedLink } from './useMailedLink.ts';

interface InvitationFormProps<Joined extends object> extends Pick<EntryCardProps, 'isPlain'> {
  readonly lookUp: (email: string, token: string, signal: AbortSignal) => Promise<ServiceResult<{ data: Invitation }>>;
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
  const isComplete = token !== '' && email !== '';
  const request = useRequest(isComplete ? `${email} ${token}` : undefined, async (signal) =>
    refusalAsAnswer(await lookUp(email, token, signal)),
  );

  async function join(typed: (field: string) => string) {
    const name = typed('name');
    const answer = await accept({ token, email, name, password: typed('password') });
    if (!answer.success) return answer.errors ?? { form: reasonOf(answer) };
    const state = {
      email,
      company: request.data?.found?.data.company,
      reason: 'Invitation accepted. Sign in to begin.',
    };
    void navigate(nextPage ? signInPath(nextPage(answer, name)) : '/login', { replace: true, state });
    return 'done';
  }

  const refusal = isComplete ? request.data?.refusal : 'This link is not complete. Open it again from the mail.';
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
      <Loaded request={request} skeleton={<div className="tlm-skeleton h-[72px]" />} failureText={NO_ANSWER}>
        {({ found }) => (
          <EntryField
            label={`${found?.data.company_user} has invited you to company`}
            name="company"
            value={found?.data.company}
            readOnly
          />
        )}
      </Loaded>
    </EntryForm>
  );
}

function reasonOf(failure: ServiceFailure): string {
  if (isUnreachable(failure)) return 'An error occurred while accepting the invite.';
  return `${failure.message ?? ''} Error while handling the acceptance of an invitation. Please contact admin.`.trim();
}
