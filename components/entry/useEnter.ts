import { createContext, useContext } from 'react';
import { useNavigate } from 'react-router';
import { placeAfterSignIn } from '#core/navigation/placeAfterSignIn.ts';
import type { UserData } from '#core/records/person.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { enterInvitingCompany } from './enterInvitingCompany.ts';

/** Fetches the code of the page that a person will see at an address. */
export const PreloadPageContext = createContext<(address: string, session: UserData) => Promise<void>>(async () => {});

interface Way {
  /** Where they asked to go; else they go on where they were last. */
  readonly redirect?: string | null;
  /** The name of the company that they have just joined. */
  readonly company?: string | null | undefined;
}

/** Signs a person in and leads them on. */
export function useEnter(): (session: UserData, way?: Way) => Promise<void> {
  const { login } = useAppContext();
  const navigate = useNavigate();
  const preloadPage = useContext(PreloadPageContext);
  return async (session, { redirect, company } = {}) => {
    if (company && (await enterInvitingCompany(session, company))) {
      return location.replace(placeAfterSignIn(session.user_id, redirect)); // nothing of the former one stays
    }
    const place = placeAfterSignIn(session.user_id, redirect);
    // First, so that no empty page is seen in between. A failure is told in the page's place.
    await preloadPage(place, session).catch(() => undefined);
    login(session);
    void navigate(place, { replace: true });
  };
}
