/*
 * Creates an account from the typed fields and signs the newcomer in. `register` checks the fields
 * first, then asks the server, and falls back to signing in when an earlier attempt may have
 * created the account already. Whichever answer succeeds goes to `enter`, which has to agree
 * before the page reports success. Name and email may come prefilled from the address, or the
 * email from the page that led here.
 */
import { useEffect, useRef } from 'react';
import { Link, useLocation, useSearchParams } from 'react-router';
import { EntryField } from '#components/entry/EntryField.tsx';
import { EntryForm } from '#components/entry/EntryForm.tsx';
import { CORRECT_FIELDS, errorsOf } from '#components/entry/errorsOf.ts';
import { useEnter } from '#components/entry/useEnter.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { NO_ANSWER } from '#core/api/noAnswer.ts';
import { newcomersPlace } from '#core/navigation/newcomersPlace.ts';
import { signInPath } from '#core/navigation/signInPath.ts';
import { loginUser, registerUser } from '#core/services/signIn.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { BRIEFLY, toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { registrationErrors } from './registrationErrors.ts';
import { useReferralCode } from './useReferralCode.ts';

/** What the page that led here knows of the person, and where they want to go on. */
interface RegisterState {
  readonly email: string;
  readonly redirect: string;
}

export default function RegisterPage() {
  const enter = useEnter();
  const referralCode = useReferralCode();
  const [query] = useSearchParams();
  const [name, email] = [query.get('name'), query.get('email')];
  // Both are needed: with a name but no email in the address, neither is filled in from there, and
  // the email falls back to `sentBy`.
  const isBegun = Boolean(name && email);
  // Null when the page was opened directly, hence the fallbacks wherever it is read.
  const sentBy = useLocation().state as RegisterState | null;

  /** The server may have the account: an answer was lost, or they have kept somebody else's words and not signed in. */
  const mayBeRegistered = useRef(false);

  useEffect(() => {
    const toastId = 'registration-begun'; // shown once, however often the page is drawn
    if (isBegun) toastSuccess('Please, complete registration to continue', { ...BRIEFLY, toastId });
  }, [isBegun]);

  async function register(typed: (field: string) => string) {
    const sent = {
      name: typed('name'),
      company: typed('company'),
      email: typed('email'),
      password: typed('password'),
      confirm_password: typed('confirm_password'),
    };
    // Checked before anything is sent, so that a mistake found here costs no request and leaves
    // `mayBeRegistered` alone.
    const errors = registrationErrors(sent);
    if (errors) {
      toastError(CORRECT_FIELDS, BRIEFLY);
      return errors;
    }
    const { company, password, confirm_password } = sent;
    let answer = await registerUser(sent.name, sent.email, company, password, confirm_password, referralCode);
    // Once true it stays so while the page is mounted. Say the first answer is lost although the
    // account was made: the second attempt is refused, and the sign-in below gets the person in
    // with the same email and password.
    mayBeRegistered.current ||= answer.success || isUnanswered(answer);
    if (!answer.success && mayBeRegistered.current) {
      const session = await loginUser(sent.email, password);
      // When signing in fails as well, the refusal of the registration is kept, since its errors
      // are the ones that fit the fields.
      if (session.success) answer = session;
    }
    if (!answer.success) {
      // A refusal with errors by field asks for corrections; one without them falls back to the
      // message for a missing answer.
      toastFailure(answer, answer.errors ? CORRECT_FIELDS : NO_ANSWER, BRIEFLY);
      return errorsOf(answer);
    }
    // Not entering is no mistake in a field, so the errors are empty. The account exists by then,
    // which `mayBeRegistered` remembers for the next attempt.
    if (!(await enter(answer, { redirect: sentBy?.redirect ?? '/projects' }))) return {};
    toastSuccess('Successfully Registered!', BRIEFLY);
    return 'done';
  }

  return (
    <EntryForm
      title="Create Account"
      intro={
        <>
          Already have an account? <Link to={signInPath(sentBy?.redirect ?? newcomersPlace())}>Sign In</Link>
        </>
      }
      action="Create Account"
      onSubmit={register}
    >
      <EntryField
        label="Name"
        name="name"
        autoComplete="name"
        defaultValue={isBegun ? name! : ''}
        isFocused={!isBegun}
        placeholder="Enter name"
      />
      <EntryField
        label="Company"
        name="company"
        autoComplete="organization"
        isFocused={isBegun}
        placeholder="Enter company"
      />
      <EntryField
        label="Email"
        name="email"
        type="email"
        autoComplete="email"
        defaultValue={isBegun ? email! : sentBy?.email}
        placeholder="Enter email address"
      />
      <EntryField
        label="Password"
        name="password"
        type="password"
        autoComplete="new-password"
        placeholder="Enter password"
      />
      <EntryField
        label="Confirm Password"
        name="confirm_password"
        type="password"
        autoComplete="new-password"
        placeholder="Enter password again"
      />
    </EntryForm>
  );
}
