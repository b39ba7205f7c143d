import { Link, useLocation, useNavigate, useSearchParams } from 'react-router';
import { EntryField } from '#components/entry/EntryField.tsx';
import { EntryForm } from '#components/entry/EntryForm.tsx';
import { errorsOf } from '#components/entry/fieldErrors.ts';
import { BRIEFLY, toastSuccess } from '#core/feedback/toasts.tsx';
import { NO_ANSWER, toastFailure } from '#core/feedback/toastFailure.ts';
import { placeAfterSignIn } from '#core/navigation/placeAfterSignIn.ts';
import { loginUser } from '#core/services/signIn.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { GoogleButton } from './GoogleButton.tsx';

export default function LoginPage() {
  const { login } = useAppContext();
  const navigate = useNavigate();
  const [query] = useSearchParams();
  /** Given by a page that the person has just told their address. */
  const { email = '' } = (useLocation().state ?? {}) as { readonly email?: string };

  async function signIn(typed: (field: string) => string) {
    const answer = await loginUser(typed('email'), typed('password'));
    if (!answer.success || answer.status !== 'active') {
      toastFailure(answer, NO_ANSWER, BRIEFLY);
      return answer.status === 401 ? { password: answer.message } : errorsOf(answer);
    }
    login(answer);
    void navigate(placeAfterSignIn(query.get('redirect')), { replace: true });
    toastSuccess('Login success!', BRIEFLY);
    return 'done';
  }

  return (
    <EntryForm
      title="Sign In"
      intro={
        <>
          New Here? <Link to="/register">Create an Account</Link>
        </>
      }
      action="Log In"
      onSubmit={signIn}
      below={
        <>
          <hr className="tlm-rule m-0" />
          <GoogleButton />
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
