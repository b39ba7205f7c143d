import { type FormEvent, useState } from 'react';
import { useNavigate, useSearchParams } from 'react-router';
import { StillWater } from '#components/brand/StillWater.tsx';
import { InputLabel } from '#components/forms/InputLabel.tsx';
import { Spinner } from '#components/forms/Spinner.tsx';
import { TextInput } from '#components/forms/TextInput.tsx';
import { toastFailure } from '#core/feedback/toastFailure.ts';
import { loginUser } from '#core/services/signIn.ts';
import { useAppContext } from '#core/store/useAppContext.ts';

export default function LoginPage() {
  const { login } = useAppContext();
  const navigate = useNavigate();
  const [query] = useSearchParams();
  const [isBusy, setIsBusy] = useState(false);

  async function signIn(event: FormEvent<HTMLFormElement>) {
    event.preventDefault();
    if (isBusy) return;
    const form = new FormData(event.currentTarget);
    setIsBusy(true);
    const answer = await loginUser(String(form.get('email')), String(form.get('password')));
    setIsBusy(false);
    if (!answer.success || answer.status !== 'active') {
      return toastFailure(answer, 'The server does not answer. Check your connection and try again.');
    }
    const lastPlace = localStorage.getItem('lastURL'); // read first: a sign-in may forget places
    login(answer);
    void navigate(placeAfterSignIn(query.get('redirect'), lastPlace), { replace: true });
  }

  return (
    <StillWater>
      <form className="tlm-card flex flex-col gap-5 p-8 shadow-pop" onSubmit={(event) => void signIn(event)} noValidate>
        <h1 className="text-20 font-semibold">Sign In</h1>
        <div>
          <InputLabel htmlFor="email" value="Email" />
          <TextInput
            id="email"
            name="email"
            type="email"
            autoComplete="username"
            isFocused
            placeholder="Enter email address"
          />
        </div>
        <div>
          <InputLabel htmlFor="password" value="Password" />
          <TextInput
            id="password"
            name="password"
            type="password"
            autoComplete="current-password"
            placeholder="Enter password"
          />
        </div>
        <button className="tlm-btn btn-primary btn-lg" aria-busy={isBusy} aria-label="Log In">
          {isBusy ? <Spinner /> : 'Log In'}
        </button>
      </form>
    </StillWater>
  );
}

/** Only addresses within the app are followed: one "/" at the start, for two would name another server. */
function placeAfterSignIn(redirect: string | null, lastPlace: string | null): string {
  return redirect && /^\/(?![/\\\s])/.test(redirect) ? redirect : lastPlace || '/';
}
