/*
 * Listens for a session that begins in another tab and takes this one to the place the intent
 * names. It listens only while nobody is signed in here.
 */
import { useEffect, useEffectEvent } from 'react';
import { useNavigate } from 'react-router';
import { placeAfterSignIn, type SignInIntent } from '#core/navigation/placeAfterSignIn.ts';
import { endPage } from '#core/session/pageEnd.ts';
import { onSessionChangedElsewhere, readSession } from '#core/session/session.ts';
import { useAppContext } from '#core/store/useAppContext.ts';

/** Leads visitors on, as if they had signed in here, once they have done so in another tab. */
export function useSignInElsewhere(intent: SignInIntent): void {
  const navigate = useNavigate();
  const { state, hasServedOthers } = useAppContext();
  const isVisitor = state.userData === undefined;
  // An effect event sees the latest intent and `navigate` without being a dependency, so a new
  // intent object doesn't renew the subscription.
  const follow = useEffectEvent(() => {
    const session = readSession();
    if (!session) return;
    const place = placeAfterSignIn(session, intent);
    // Once this tab has served somebody else, a full load drops what is in memory.
    if (hasServedOthers(session.user_id)) endPage(() => location.replace(place));
    else void navigate(place, { replace: true });
  });
  useEffect(() => (isVisitor ? onSessionChangedElsewhere(() => follow()) : undefined), [isVisitor]);
}
