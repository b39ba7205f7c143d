import { setTimeout as pause } from 'node:timers/promises';
import { type AskWorkspace, askWorkspace, Refusal } from '../../agent-tools/askWorkspace.ts';
import type { Host } from '../host.ts';

interface Person {
  /** Missing until the page has told who it is. */
  readonly userId?: number;
  token: string;
}

const RENEWAL_LIMIT_MS = 10_000;
const LOOK_AGAIN_MS = 50;

/** Knows who is signed in. `onLeft` runs when they sign out, their session ends, or somebody else signs in. */
export function trackPerson({ mainWindow, subscribe }: Pick<Host, 'mainWindow' | 'subscribe'>, onLeft: () => void) {
  /** Null when nobody is signed in, undefined as long as the page has not told. */
  let person: Person | null | undefined;

  subscribe('update-session', (session) => {
    const former = person;
    if (former && session && (former.userId ?? session.userId) === session.userId) {
      Object.assign(former, session);
      return;
    }
    person = session && { ...session };
    if (former) onLeft();
  });

  /** Has the page renew a token that has run out. Tells whether there is another one. */
  async function renew(asking: Person, expired: string): Promise<boolean> {
    if (asking !== person || !mainWindow.send('renew-session', expired)) return false;
    for (let waited = 0; asking.token === expired && waited < RENEWAL_LIMIT_MS; waited += LOOK_AGAIN_MS) {
      await pause(LOOK_AGAIN_MS);
    }
    return asking.token !== expired;
  }

  /** The server, asked in the name of whoever is signed in now, also later on. */
  function askAsPerson(apiUrl: string, apiToken: string): AskWorkspace {
    if (person === null) throw new Error('Nobody is signed in');
    const asking = (person ??= { token: apiToken });
    return async (...request) => {
      const { token } = asking;
      try {
        return await askWorkspace(apiUrl, token)(...request);
      } catch (error) {
        const isExpired = error instanceof Refusal && error.status === 401;
        if (!isExpired || !(await renew(asking, token))) throw error;
        return askWorkspace(apiUrl, asking.token)(...request);
      }
    };
  }

  return { askAsPerson, userId: () => person?.userId };
}
