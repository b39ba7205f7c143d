import { useState } from 'react';
import { Link, useLocation, useSearchParams } from 'react-router';
import { EntryField } from '#components/entry/EntryField.tsx';
import { EntryForm } from '#components/entry/EntryForm.tsx';
import { errorsOf } from '#components/entry/errorsOf.ts';
import { useEnter } from '#components/entry/useEnter.ts';
import { NO_ANSWER } from '#core/api/noAnswer.ts';
import { loginUser } from '#core/services/signIn.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { BRIEFLY, toastSuccess } from '#ui/toasts/toasts.ts';
import { GoogleButton } from './GoogleButton.tsx';
import { useSignInElsewhere } from './useSignInElsewhere.ts';

export default function LoginPage() {
  const enter = useEnter();
  const [query] = useSearchParams();
  /** The page that led here says why, and whose address it knows. */
  const { email = '', reason } = (useLocation().state ?? {}) as { readonly email?: string; readonly reason?: string };
  const redirect = query.get('redirect');
  useSignInElsewhere(redirect);

  async function signIn(typed: (field: string) => string) {
    const answer = await loginUser(typed('email'), typed('password'));
    if (!answer.success || answer.status !== 'active') {
      toastFailure(answer, NO_ANSWER, BRIEFLY);
      return answer.status === 401 ? { password: answer.message } : errorsOf(answer);
    }
    await enter(answer, redirect);
    if (!reason) toastSuccess('Login success!', BRIEFLY); // else what comes next is the answer
    return 'done';
  }

  return (
    <EntryForm
      title="Sign In"
      intro={reason ?? <WayOn />}
      action="Log In"
      onSubmit={signIn}
      below={
        <>
          <hr className="tlm-rule m-0" />
          <GoogleButton redirect={redirect} />
        </>
      }
    >
      <EntryField
        label="Email"
        name="email"
        type="email"
        autoComplete="username"
        defaultValue={email}
        isFocused={!email}
        placeholder="Enter email address"
      />
      <EntryField
        label="Password"
        beside={
          <Link to="/forgot-password" tabIndex={-1} className="text-12">
            Forgot Password ?
          </Link>
        }
        name="password"
        type="password"
        autoComplete="current-password"
        isFocused={Boolean(email)}
        placeholder="Enter password"
      />
    </EntryForm>
  );
}

/** For those who don't want to sign in at all. */
function WayOn() {
  const { userData } = useAppContext().state;
  const [present] = useState(userData); // not who is just signing in
  if (present && userData) {
    return (
      <>
        You are signed in as {present.email}.{' '}
        <Link to="/" className="whitespace-nowrap">
          Go on
        </Link>
      </>
    );
  }
  return (
    <>
      New Here? <Link to="/register">Create an Account</Link>
    </>
  );
}
