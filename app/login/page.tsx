/*
 * Signs a person in by email and password, or sends them to Google. The page that led here may
 * hand over an email, a reason and details of the former session through the router's state, while
 * the place to go afterwards comes from the query. These form one intent, which the form, the
 * Google button and the watch on other tabs all use, so each way in leads to the same place.
 */
import { useEffect, useState } from 'react';
import { Link, useLocation, useSearchParams } from 'react-router';
import { EntryField } from '#components/entry/EntryField.tsx';
import { EntryForm } from '#components/entry/EntryForm.tsx';
import { CORRECT_FIELDS, errorsOf } from '#components/entry/errorsOf.ts';
import { useEnter } from '#components/entry/useEnter.ts';
import { NO_ANSWER } from '#core/api/noAnswer.ts';
import { rememberForNewcomer } from '#core/navigation/newcomersPlace.ts';
import type { SignInIntent } from '#core/navigation/placeAfterSignIn.ts';
import { loginUser } from '#core/services/signIn.ts';
import { hasExpired, readSession } from '#core/session/session.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { BRIEFLY, toastSuccess } from '#ui/toasts/toasts.ts';
import { GoogleButton } from './GoogleButton.tsx';
import { useSignInElsewhere } from './useSignInElsewhere.ts';

/** What the page that led here knows of the person. */
interface SignInState extends Pick<SignInIntent, 'company' | 'formerUserId'> {
  readonly email?: string;
  /**
   * Takes the place of the intro above the form, and also silences the success toast.
   */
  readonly reason?: string;
}

export default function LoginPage() {
  const enter = useEnter();
  const [query] = useSearchParams();
  // The router's state is null when somebody opens the address directly, hence the empty object.
  // The cast checks nothing at run time.
  const { email: known = '', reason, company, formerUserId } = (useLocation().state ?? {}) as SignInState;
  // Follows the field only so that the "Forgot Password" link can take along what has been typed.
  // The field itself keeps its own value and starts from `known`.
  const [email, setEmail] = useState(known);
  // A new object on each render, so effects should depend on its fields, as the one below does,
  // and not on the object.
  const intent = { redirect: query.get('redirect'), company, formerUserId };
  useSignInElsewhere(intent);
  useEffect(() => {
    // What an expired session has left is not for somebody new.
    if (intent.redirect && !readSession() && !hasExpired()) rememberForNewcomer(intent.redirect);
  }, [intent.redirect]);

  async function signIn(typed: (field: string) => string) {
    const answer = await loginUser(typed('email'), typed('password'));
    if (!answer.success) {
      toastFailure(answer, answer.errors ? CORRECT_FIELDS : NO_ANSWER, BRIEFLY);
      // A 401 names no field, so its message is put under the password. Other failures are spread
      // over the fields by `errorsOf`.
      return answer.status === 401 ? { password: answer.message } : errorsOf(answer);
    }
    // The answer alone isn't enough: if `enter` yields nothing, the form gets an empty set of
    // errors, marks no field and stays open.
    if (!(await enter(answer, intent))) return {};
    if (!reason) toastSuccess('Login success!', BRIEFLY); // else what comes next is the answer
    return 'done';
  }

  return (
    <EntryForm
      title="Sign In"
      intro={reason ?? <OtherWays />}
      action="Log In"
      onSubmit={signIn}
      below={
        <>
          {/* Stands beside the label of the password, yet Tab comes here after "Log In". */}
          <Link
            to="/forgot-password"
            state={{ email }}
            className="col-start-1 row-start-2 self-start justify-self-end text-12 leading-5"
          >
            Forgot Password ?
          </Link>
          <hr className="tlm-rule m-0" />
          <GoogleButton intent={intent} />
        </>
      }
    >
      <EntryField
        label="Email"
        name="email"
        type="email"
        autoComplete="username"
        defaultValue={known}
        onChange={({ target }) => setEmail(target.value)}
        isFocused={!known}
        placeholder="Enter email address"
      />
      <div className="col-start-1 row-start-2">
        <EntryField
          label="Password"
          name="password"
          type="password"
          autoComplete="current-password"
          isFocused={Boolean(known)}
          placeholder="Enter password"
        />
      </div>
    </EntryForm>
  );
}

/** For those who don't want to sign in at all. */
function OtherWays() {
  const { userData } = useAppContext().state;
  // Keeps whoever was signed in when the form first appeared. A visitor who logs in here has
  // `present` undefined, so the intro doesn't flash "You are signed in" just before the page is
  // left. The live `userData` is tested as well, so the line goes once that person is signed out.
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
