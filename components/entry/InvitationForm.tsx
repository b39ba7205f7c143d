import { useRef, useState } from 'react';
import { Link, useLocation, useNavigate } from 'react-router';
import { isUnanswered, isUnreachable } from '#core/api/isUnanswered.ts';
import { NO_ANSWER } from '#core/api/noAnswer.ts';
import { isInvitation, newcomersPlace, rememberForNewcomer } from '#core/navigation/newcomersPlace.ts';
import { signInPath } from '#core/navigation/signInPath.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { loginUser } from '#core/services/signIn.ts';
import { readSession } from '#core/session/session.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { refusalAsAnswer } from '#ui/loading/refusalAsAnswer.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { EntryCard, type EntryCardProps } from './EntryCard.tsx';
import { EntryField } from './EntryField.tsx';
import { EntryForm } from './EntryForm.tsx';
import { type InvitationRequests, type Joined, joinOnce, unansweredJoin } from './joinOnce.ts';
import { useEnter } from './useEnter.ts';
import { useMailedLink } from './useMailedLink.ts';

interface InvitationFormProps extends InvitationRequests, Pick<EntryCardProps, 'isPlain'> {
  /** The page that greets the new member, before they go on to `place`. */
  readonly greeting?: (member: { readonly id: number; readonly name: string }, place: string | null) => string;
}

const TITLE = 'Accept Invitation';
const ACCEPTED = 'Invitation accepted. Sign in to begin.';
const CLOSED = 'This invitation was used or withdrawn. If you have accepted it, sign in; else ask for a new one.';

/** Where somebody who was invited chooses a name and a password, which sign them in to the company. */
export function InvitationForm({ lookUp, accept, greeting, ...look }: InvitationFormProps) {
  const { token, email } = useMailedLink();
  const enter = useEnter();
  const navigate = useNavigate();
  const { pathname } = useLocation();
  const [present] = useState(readSession); // not who is just signing in
  const [isPasswordRefused, setIsPasswordRefused] = useState(false); // perhaps that of an account they have
  const joined = useRef<Joined>(undefined);
  const isComplete = token !== '' && email !== '';
  const request = useRequest(isComplete ? `${email} ${token}` : undefined, async (signal) =>
    refusalAsAnswer(await lookUp(email, token, signal)),
  );

  async function join(typed: (field: string) => string) {
    const [name, password] = [typed('name'), typed('password')];
    const invitation = request.data?.found ?? (await lookUp(email, token)); // the person may be faster
    const company = invitation.success ? invitation.data.company : unansweredJoin(token).now()?.company;
    if (!joined.current) {
      const { outcome, answer } = await joinOnce({ lookUp, accept }, { token, email, name, password }, company);
      if (outcome !== 'done') {
        setIsPasswordRefused(answer.errors?.password !== undefined);
        return answer.errors ?? { form: reasonOf(answer) };
      }
      joined.current = answer;
    }

    const session = await loginUser(email, password);
    if (!session.success && isUnanswered(session)) return { form: NO_ANSWER };
    const { company_user, user, isUnsure } = joined.current;
    const before = newcomersPlace();
    const place = before && isInvitation(before) ? null : before; // this one, when they had asked for a new password
    const id = company_user?.id ?? user?.id ?? (session.success ? session.companyUser.id : undefined);
    const redirect = greeting && id !== undefined ? greeting({ id, name }, place) : place;
    if (session.success && (await enter(session, { redirect, company }))) return 'done';
    const state = { email, company, reason: isUnsure && !session.success ? CLOSED : ACCEPTED };
    void navigate(signInPath(redirect), { replace: true, state });
    return 'done';
  }

  const isTheirs = present?.email.toLowerCase() === email.toLowerCase();
  const refusal = isComplete ? request.data?.refusal : 'This link is not complete. Open it again from the mail.';
  if (refusal) {
    const unanswered = unansweredJoin(token).now(); // what they have sent before the page was loaded again
    return (
      <EntryCard title={TITLE} intro={unanswered && CLOSED} {...look}>
        {!unanswered && <FailureNotice>{refusal}</FailureNotice>}
        {/* Many come back by the mail that had brought them. */}
        <Link to={isTheirs ? '/' : '/login'} state={{ email, ...unanswered }} className="tlm-btn btn-secondary btn-lg">
          {isTheirs ? 'Go on' : 'Sign In'}
        </Link>
      </EntryCard>
    );
  }

  return (
    <EntryForm
      title={TITLE}
      intro={present && !isTheirs && `${present.email} will be signed out.`}
      action="Accept Invite"
      busyAction="Accepting…"
      onSubmit={join}
      below={
        isPasswordRefused && (
          <Link
            to="/forgot-password"
            state={{ email }}
            onClick={() => rememberForNewcomer(`${pathname}?${new URLSearchParams({ token, email })}`)}
          >
            Forgot Password ?
          </Link>
        )
      }
      {...look}
    >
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
