import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Link, useNavigate, useSearchParams } from 'react-router';
import { confirmAccount } from '#components/entry/confirmAccount.ts';
import { EntryCard } from '#components/entry/EntryCard.tsx';
import { returnFromGoogle } from '#components/entry/googleSignIn.ts';
import { useEnter } from '#components/entry/useEnter.ts';
import { replaceQuery } from '#core/navigation/replaceQuery.ts';
import { findMemberOf } from '#core/services/members.ts';
import { StillWater } from '#ui/brand/StillWater.tsx';
import { BRIEFLY, toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { parseNestedQuery, sessionOf } from './sessionInQuery.ts';

const FAILED = 'Google did not sign you in. Try again, or sign in with your password.';
/** By the status that the address names. Its sentences are not shown: anybody can write one. */
const REFUSALS: ReadonlyMap<unknown, string> = new Map([
  ['inactive', 'Your account is not active. Please ask the owner of your company.'],
]);

/** Where a sign-in through Google ends: the address carries the session, or why there is none. */
export default function GoogleAuthSuccessPage() {
  const enter = useEnter();
  const navigate = useNavigate();
  const [query] = useSearchParams();
  const [answer] = useState(() => parseNestedQuery(query)); // read once: the address is emptied at once
  const session = sessionOf(answer);
  const refusal = REFUSALS.get(answer.status) ?? FAILED;
  const hasBegun = useRef(false);

  const begin = useEffectEvent(async () => {
    if (hasBegun.current) return; // React may run effects twice
    hasBegun.current = true;
    const intent = returnFromGoogle();
    replaceQuery((shown) => [...shown.keys()].forEach((name) => shown.delete(name)));

    if (!session) return toastError(refusal, BRIEFLY);
    // A stranger can write any name and id beside a token of their own.
    const person = intent ? session : await findMemberOf(session);
    if (!person) return void navigate('/login', { replace: true, state: { reason: FAILED } });
    const isTheirs = intent !== undefined || (await confirmAccount(person));
    if (isTheirs && (await enter(session, intent))) toastSuccess('Google Login Successful!', BRIEFLY);
    else void navigate('/', { replace: true });
  });
  useEffect(() => void begin(), []);

  if (session) {
    return (
      <StillWater>
        <p className="text-center text-ink-2">Logging in...</p>
      </StillWater>
    );
  }
  return (
    <EntryCard title="Sign In" intro={refusal}>
      <Link to="/login" replace className="tlm-btn btn-primary btn-lg">
        Back to sign-in
      </Link>
    </EntryCard>
  );
}
