import { useEffect, useRef, useState } from 'react';
import { Link, useNavigate, useSearchParams } from 'react-router';
import { EntryCard } from '#components/entry/EntryCard.tsx';
import { useEnter } from '#components/entry/useEnter.ts';
import { sameId } from '#core/lib/sameId.ts';
import { replaceQuery } from '#core/navigation/replaceQuery.ts';
import { readSession } from '#core/session/session.ts';
import { StillWater } from '#ui/brand/StillWater.tsx';
import { confirmDelete } from '#ui/dialogs/confirmDelete.tsx';
import { BRIEFLY, toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { parseNestedQuery, sessionOf } from './sessionInQuery.ts';

const FAILED = 'Google did not sign you in. Try again, or sign in with your password.';

/** Where a sign-in through Google ends: the address carries the session, or why there is none. */
export default function GoogleAuthSuccessPage() {
  const enter = useEnter();
  const navigate = useNavigate();
  const [query] = useSearchParams();
  const [answer] = useState(() => parseNestedQuery(query)); // read once: the address is emptied at once
  const session = sessionOf(answer);
  const refusal = typeof answer.message === 'string' ? answer.message : FAILED;
  const hasBegun = useRef(false);

  useEffect(() => {
    if (hasBegun.current) return;
    hasBegun.current = true;
    replaceQuery((shown) => [...shown.keys()].forEach((name) => shown.delete(name)));

    if (!session) return toastError(refusal, BRIEFLY);
    const goOn = async () => {
      const redirect = sessionStorage.getItem('redirectAfterGoogle');
      await enter(session, { redirect, company: sessionStorage.getItem('companyAfterGoogle') });
      toastSuccess('Google Login Successful!', BRIEFLY);
    };
    const present = readSession();
    if (!present || sameId(present.user_id, session.user_id)) return void goOn();
    confirmDelete({
      title: `Sign in as ${session.email}?`,
      message: `${present.email} is signed in here, and will be signed out.`,
      confirmLabel: 'Sign in',
      danger: false,
      onConfirm: goOn,
      onCancel: () => void navigate('/', { replace: true }),
    });
  }, [session, refusal, enter, navigate]);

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
