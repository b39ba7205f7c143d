import { useContext } from 'react';
import { useNavigate } from 'react-router';
import { placeAfterSignIn, type SignInIntent } from '#core/navigation/placeAfterSignIn.ts';
import type { UserData } from '#core/records/person.ts';
import { endPage } from '#core/session/pageEnd.ts';
import { startSession } from '#core/session/session.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { askAboutTextsOfOthers } from './askAboutUnsent.ts';
import { enterInvitingCompany } from './enterInvitingCompany.ts';
import { PreloadPageContext } from './preloadPageContext.ts';

/** Signs a person in and leads them on. Resolves to false when they would rather keep what somebody else typed here. */
export function useEnter(): (session: UserData, intent?: SignInIntent) => Promise<boolean> {
  const { login, hasServedOthers, forgetPerson, setItem } = useAppContext();
  const navigate = useNavigate();
  const preloadPage = useContext(PreloadPageContext);
  return async (session, intent = {}) => {
    if (!(await askAboutTextsOfOthers(session))) return false;
    // What the page still loads for the former person would be asked in the name of the new one.
    if (hasServedOthers(session.user_id)) forgetPerson('signed out');
    const isMoved = intent.company
      ? await enterInvitingCompany(session, intent.company, (mine) => setItem('my_companies', mine))
      : false;
    const place = placeAfterSignIn(session, intent);
    if (isMoved || hasServedOthers(session.user_id)) {
      if (!isMoved) startSession(session);
      endPage(() => location.replace(place)); // so that nothing of the former company or person stays
      return true;
    }
    // First, so that no empty page is seen in between. A failure is told in the page's place.
    await preloadPage(place, session).catch(() => undefined);
    login(session);
    void navigate(place, { replace: true });
    return true;
  };
}
