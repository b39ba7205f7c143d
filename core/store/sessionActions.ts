import { sameId } from '../lib/sameId.ts';
import type { UserData } from '../records/person.ts';
import { endSession, expireSession, readSession, startSession } from '../session/session.ts';
import { unsentTexts } from '../session/unsentTexts.ts';
import type { Contents } from './createContents.ts';
import { type AppState, START_STATE } from './state.ts';

export function sessionActions({ now, reset, setItem, batch }: Contents) {
  const formerUserId = () => now().userData?.user_id ?? now().formerUserId;

  /** Empties the state once a session has ended, here or in another tab. */
  function forgetPerson(sessionEnd: AppState['sessionEnd']): void {
    reset({ ...START_STATE, dark: now().dark, sessionEnd, formerUserId: formerUserId() });
  }

  return {
    forgetPerson,

    /**
     * Whether this page has shown somebody else's session. What its modules and components keep of them goes only when it is
     * loaded again.
     */
    hasServedOthers(userId: number): boolean {
      const former = formerUserId();
      return former !== undefined && !sameId(former, userId);
    },

    /** Signs a person in. Their workspace is loaded by others. */
    login(session: UserData): void {
      startSession(session);
      batch(() => {
        const { userData: former, dark } = now();
        if (former && !sameId(former.user_id, session.user_id)) reset({ ...START_STATE, dark });
        setItem('userData', readSession() ?? session);
        setItem('isAuthenticated', true);
      });
    },

    /** Signs out, and forgets what was typed and not sent: `askAboutUnsent` asks first. May run several times in a row. */
    logout(): void {
      endSession();
      void unsentTexts.forgetAll();
      forgetPerson('signed out');
    },

    /** The server has ended the session: whoever signs in again can go on where they were. */
    expireSession(): void {
      expireSession();
      forgetPerson('expired');
    },
  };
}
