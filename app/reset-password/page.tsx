/*
 * Sets a new password from the token in the address and the email that is typed. The two passwords
 * are compared here first, so a mismatch never reaches resetPassword. A refused answer becomes a
 * toast and errors for the form. Success leads on to an invitation that is waiting, or to signing
 * in.
 */
import { Link, useMatch, useNavigate } from 'react-router';
import { EntryField } from '#components/entry/EntryField.tsx';
import { EntryForm } from '#components/entry/EntryForm.tsx';
import { errorsOf } from '#components/entry/errorsOf.ts';
import { NO_ANSWER } from '#core/api/noAnswer.ts';
import { isInvitation, newcomersPlace } from '#core/navigation/newcomersPlace.ts';
import { signInPath } from '#core/navigation/signInPath.ts';
import { resetPassword } from '#core/services/signIn.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';

const DIFFERENT = 'Confirmation password does not match.';

export default function ResetPasswordPage() {
  // useMatch gives null when the address does not fit the pattern; the form is then shown all the
  // same, with an empty token.
  const token = useMatch('/reset-password/:token')?.params.token ?? '';
  const navigate = useNavigate();

  async function setPassword(typed: (field: string) => string) {
    const [password, password_confirmation] = [typed('password'), typed('password_confirmation')];
    if (password !== password_confirmation) {
      toastError(DIFFERENT);
      return { password_confirmation: DIFFERENT };
    }
    const answer = await resetPassword({ token, email: typed('email'), password, password_confirmation });
    if (!answer.success) {
      // Takes the first message of the first field: { email: ["Unknown"], password: ["Too short"]
      // } gives "Unknown". The default [] keeps the destructuring from throwing when there are no
      // errors; NO_ANSWER is then passed on instead.
      const [[reason] = []] = Object.values(answer.errors ?? {});
      toastFailure(answer, reason ?? NO_ANSWER);
      return errorsOf(answer);
    }
    toastSuccess(answer.message || 'Your new password is set.');
    const place = newcomersPlace();
    // An invitation asks for the password itself. Before it is accepted, no company may let them sign in.
    const next = place && isInvitation(place) ? place : signInPath(place);
    // Replaces the history entry, so Back does not return to this form. The email travels in the
    // navigation state, not in the address.
    void navigate(next, { replace: true, state: { email: typed('email') } });
    return 'done';
  }

  return (
    <EntryForm
      isPlain
      title="Reset Password"
      intro={
        <>
          Has the link run out? <Link to="/forgot-password">Ask for a new one</Link>
        </>
      }
      action="Reset Password"
      onSubmit={setPassword}
    >
      <EntryField
        label="Email address:"
        name="email"
        type="email"
        autoComplete="username"
        isFocused
        placeholder="Enter email"
      />
      <EntryField
        label="Password:"
        name="password"
        type="password"
        autoComplete="new-password"
        required
        placeholder="Enter password"
      />
      <EntryField
        label="Confirm Password:"
        name="password_confirmation"
        type="password"
        autoComplete="new-password"
        required
        placeholder="Enter Confirm password"
      />
    </EntryForm>
  );
}
