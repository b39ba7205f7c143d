import { captureClientError } from '../errors/captureClientError.ts';
import { hasPageEnded } from '../session/pageEnd.ts';
import { registerPersonalState } from '../session/personalState.ts';
import { currentSender, getToken, isStillSignedIn, readSession } from '../session/session.ts';
import { WaitEnded } from './fetchAnswer.ts';
import { type Refresh, refreshAccessToken } from './refreshAccessToken.ts';
import { endpointOf } from './restUrl.ts';

/** A 401 of these says something else than that the session needs a new token. */
const NEVER_REFRESHED = ['/auth/refresh', '/auth/logout', '/login'];

let refreshUnderWay: Promise<Refresh> | undefined;
let signOut: (() => void) | undefined;

registerPersonalState(() => {
  refreshUnderWay = undefined;
});

/** Sets the one function that signs out when the server refuses to renew the session. */
export function onAuthLogout(listener?: (() => void) | null): void {
  signOut = listener ?? undefined;
}

/**
 * Sends a request with the session's token. When the server no longer takes it, the session is renewed and the request
 * sent once more, as it was; a refused renewal signs out. Its sender may be gone when it resolves, so callers look.
 */
export async function sendSigned<Answer extends { readonly status: number }>(
  url: string,
  init: RequestInit,
  send: (url: string, init: RequestInit) => Promise<Answer>,
): Promise<{ readonly answer: Answer; readonly authExpired?: true }> {
  // A caller's own authorisation stays, and its refusal says nothing about the session.
  if (new Headers(init.headers).has('Authorization')) return { answer: await send(url, init) };

  if (hasPageEnded()) return new Promise(() => undefined); // as any request of a page that is gone

  const sender = currentSender();
  const token = getToken();
  const answer = await send(url, withToken(init, token));

  const endpoint = endpointOf(url);
  const isExpired =
    answer.status === 401 &&
    sender.userId !== undefined &&
    isStillSignedIn(sender) &&
    Boolean(readSession()?.refresh_token) &&
    !NEVER_REFRESHED.some((path) => `/${endpoint.split('?')[0]}`.includes(path));
  if (!isExpired) return { answer };

  const refresh = await untilAborted(refreshOnce(token), init.signal);
  if (refresh === 'refused') {
    const message = `Forced logout after failed refresh on ${init.method ?? 'GET'} ${endpoint}`;
    void captureClientError({ source: 'auth', message });
    signOut?.();
    return { answer, authExpired: true };
  }
  if (refresh === 'unclear' || !isStillSignedIn(sender)) return { answer };
  return { answer: await send(url, withToken(init, getToken())) };
}

/** The same renewal for a token that was used elsewhere than here. */
export async function renewSession(expiredToken: string): Promise<void> {
  if ((await refreshOnce(expiredToken)) === 'refused') signOut?.();
}

function withToken(init: RequestInit, token: string | undefined): RequestInit {
  const headers = new Headers(init.headers);
  headers.set('Authorization', token ? `Bearer ${token}` : '');
  return { ...init, headers };
}

/** Several requests that find the token expired wait for one refresh. */
function refreshOnce(expiredToken: string | undefined): Promise<Refresh> {
  if (refreshUnderWay) return refreshUnderWay;
  const started = refreshAccessToken(expiredToken).finally(() => {
    if (refreshUnderWay === started) refreshUnderWay = undefined;
  });
  refreshUnderWay = started;
  return started;
}

/** Lets a caller leave a wait that it shares with others. */
function untilAborted<T>(shared: Promise<T>, signal: AbortSignal | null | undefined): Promise<T> {
  if (!signal) return shared;
  const left = new Promise<never>((_, leave) => {
    const end = () => leave(new WaitEnded());
    if (signal.aborted) end();
    else signal.addEventListener('abort', end, { once: true });
  });
  return Promise.race([shared, left]);
}
