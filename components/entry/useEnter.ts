import { createContext, useContext } from 'react';
import { useNavigate } from 'react-router';
import { placeAfterSignIn } from '#core/navigation/placeAfterSignIn.ts';
import type { UserData } from '#core/records/person.ts';
import { useAppContext } from '#core/store/useAppContext.ts';

/** Fetches the code of the page that a person will see at an address. */
export const PreloadPageContext = createContext<(address: string, session: UserData) => Promise<void>>(async () => {});

/** Signs a person in and leads them on, to `redirect` or to where they were last. */
export function useEnter(): (session: UserData, redirect?: string | null) => Promise<void> {
  const { login } = useAppContext();
  const navigate = useNavigate();
  const preloadPage = useContext(PreloadPageContext);
  return async (session, redirect) => {
    const place = placeAfterSignIn(session.user_id, redirect);
    // First, so that no empty page is seen in between. A failure is told in the page's place.
    await preloadPage(place, session).catch(() => undefined);
    login(session);
    void navigate(place, { replace: true });
  };
}
