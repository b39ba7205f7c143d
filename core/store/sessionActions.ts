import { sameId } from '../lib/sameId.ts';
import type { UserData } from '../records/person.ts';
import { endSession, readSession, startSession } from '../session/session.ts';
import type { Contents } from './createContents.ts';
import { type AppState, START_STATE } from './state.ts';

export function sessionActions({ now, reset, setItem, batch }: Contents) {
  function end(sessionEnd: AppState['sessionEnd']): void {
    endSession();
    reset({ ...START_STATE, sessionEnd });
  }

  return {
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

    /** Signs out. May run several times in a row. */
    logout: () => end('signed out'),

    /** The server has ended the session: whoever signs in again can go on where they were. */
    expireSession: () => end('expired'),
  };
}
