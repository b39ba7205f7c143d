/*
 * Asks for an email address and has a link for a new password sent to it. The form calls
 * askForLink with a reader for its fields and gets back an object of errors by field name, empty
 * when nothing is wrong. Outcomes are also told in a toast.
 */
import { Link, useLocation } from 'react-router';
import { EntryField } from '#components/entry/EntryField.tsx';
import { EntryForm } from '#components/entry/EntryForm.tsx';
import { errorsOf } from '#components/entry/errorsOf.ts';
import { NO_ANSWER } from '#core/api/noAnswer.ts';
import { newcomersPlace } from '#core/navigation/newcomersPlace.ts';
import { signInPath } from '#core/navigation/signInPath.ts';
import { forgotPassword } from '#core/services/signIn.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';

const NO_EMAIL = 'Please enter email!';

export default function ForgotPasswordPage() {
  // Null when the page was opened directly; the field then starts blank. The cast checks nothing
  // at run time.
  const typed = useLocation().state as { readonly email?: string } | null; // on the page that led here

  async function askForLink(field: (field: string) => string) {
    const email = field('email');
    // Stops before any request is sent, and says the same in the toast and at the field.
    if (!email) {
      toastError(NO_EMAIL);
      return { email: NO_EMAIL };
    }
    const answer = await forgotPassword(email);
    if (!answer.success) {
      toastFailure(answer, NO_ANSWER);
      // Reported twice on purpose of use: the toast tells of the failure as a whole, the returned
      // errors go to the fields they name.
      return errorsOf(answer);
    }
    // An empty message from the server gets the fallback too, not just a missing one.
    toastSuccess(answer.message || 'A mail with a link is on its way.');
    return {};
  }

  // The field's name must stay "email", as askForLink reads it and keys its own error by that
  // word. The address brought along is only a starting value and can be typed over.
  return (
    <EntryForm
      title="Forgot Password"
      intro={
        <>
          Already have account? <Link to={signInPath(newcomersPlace())}>Sign In</Link>
        </>
      }
      action="Send Password Reset Link"
      onSubmit={askForLink}
    >
      <EntryField
        label="Email"
        name="email"
        type="email"
        autoComplete="username"
        defaultValue={typed?.email}
        isFocused
        placeholder="Enter email"
      />
    </EntryForm>
  );
}
