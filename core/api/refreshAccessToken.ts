import { parseRecord } from '../lib/parseRecord.ts';
import { percentEncode } from '../lib/percentEncode.ts';
import { getToken, readSession, renewTokens, type Tokens } from '../session/session.ts';
import { ANSWER_LIMIT_MS, fetchAnswer } from './fetchAnswer.ts';
import { restUrl } from './restUrl.ts';

/** "unclear": no answer, or none that speaks about the session, or the session has ended meanwhile. */
export type Refresh = 'renewed' | 'refused' | 'unclear';

/** What one tab stores is not yet there for the others when they hear that it is their turn. */
const STORAGE_LAG_MS = 100;

/**
 * Renews the session after the server no longer took its access token. One tab at a time does it, since the server
 * takes a refresh token only once; the others find the new tokens stored.
 */
export function refreshAccessToken(expired: string | undefined): Promise<Refresh> {
  return new Promise((settle) => {
    const inTurn = async () => {
      if (isRenewed(expired)) return settle('renewed');
      settle(await renew(expired));
      await pause(STORAGE_LAG_MS);
    };
    const signal = AbortSignal.timeout(ANSWER_LIMIT_MS); // ends the wait for the other tabs, not the refresh itself
    const turn = tabLocks()?.request('tlm:refresh', { signal }, inTurn) ?? inTurn();
    turn.catch(() => settle('unclear'));
  });
}

/** Pages of a plain http address have none. */
function tabLocks(): LockManager | null | undefined {
  return navigator.locks;
}

async function renew(expired: string | undefined): Promise<Refresh> {
  const refreshToken = readSession()?.refresh_token;
  if (!refreshToken) return 'unclear';
  const { ok, status, body } = await fetchAnswer(
    restUrl('auth/refresh'),
    {
      method: 'POST',
      headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
      body: `refresh_token=${percentEncode(refreshToken)}`,
    },
    true,
  );
  const answer = parseRecord<Tokens>((body as { text: string }).text);
  if (ok && answer?.access_token) {
    renewTokens(refreshToken, answer as Tokens);
    return 'renewed';
  }
  if (!isRefusal(status, answer !== undefined)) return 'unclear';
  if (!tabLocks()) await waitForAnotherTab(expired);
  if (isRenewed(expired)) return 'renewed';
  return readSession()?.refresh_token === refreshToken ? 'refused' : 'unclear';
}

/** A gateway's page, or a server in trouble, says nothing about the session: nobody is signed out for it. */
function isRefusal(status: number, isOwnAnswer: boolean): boolean {
  return status === 401 || (isOwnAnswer && status < 500 && status !== 408 && status !== 429);
}

function isRenewed(expired: string | undefined): boolean {
  const token = getToken();
  return token !== undefined && token !== expired;
}

/** Without locks another tab may have spent the refresh token a moment earlier and be about to store the new ones. */
async function waitForAnotherTab(expired: string | undefined): Promise<void> {
  for (let tries = 0; tries < 10 && !isRenewed(expired); tries++) {
    await pause(200);
  }
}

function pause(ms: number): Promise<void> {
  return new Promise((next) => setTimeout(next, ms));
}
