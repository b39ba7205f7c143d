/*
 * Drives the clients over a scripted `fetch` and checks, from a log of what was sent, how a 401 is
 * handled: what is sent again, how many refreshes run and who is signed out. A test sets `server`,
 * which chooses the answer by address and token, then compares `log` with the expected requests in
 * their order. Alerts, error capture and saving are mocked, while session, refresh and signing run
 * for real. Each test starts with access token `old` and refresh token `r1`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sampleUserData } from '#testing/samples/person.ts';
import { updateGlobalProfile } from '../services/members.ts';
import { endSession, getToken, startSession } from '../session/session.ts';
import { api } from './ApiClient.ts';
import { authorizedFetch } from './authorizedFetch.ts';

vi.mock('../errors/alerts.ts', () => ({ sendApiErrorAlert: vi.fn() }));
vi.mock('../errors/captureClientError.ts', () => ({
  captureClientError: vi.fn(),
  // Has to run its callback, as `reportRefusal` does its console output inside one.
  withoutReporting: (run: () => unknown) => run(),
}));
vi.mock('./saveFile.ts', () => ({ saveFile: vi.fn() }));

const picture = new File(['x'], 'x.png');
let server: (url: string, token: string | null) => Response;
let log: string[];

beforeEach(() => {
  // The refresh code waits with `setTimeout`, so a test that depends on such a wait has to move
  // the clock itself.
  vi.useFakeTimers();
  for (const level of ['error', 'warn', 'group'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  log = [];
  vi.stubGlobal('fetch', async (url: string, init: RequestInit) => {
    const token = new Headers(init.headers).get('Authorization');
    const carried = init.body instanceof FormData ? ` ${[...init.body.keys()].join()}` : '';
    // One entry is the path without its query, the Authorization header (`null` when there is
    // none) and the names of the form fields, as in `/api/users/profile Bearer old avatar,name`.
    log.push(`${url.split('?')[0]} ${token}${carried}`);
    return server(url, token);
  });
  // The refresh token matters: `sendSigned` returns a 401 as it is when the session has none.
  startSession(sampleUserData({ access_token: 'old', refresh_token: 'r1' }));
});

afterEach(() => {
  // Without an argument the listener is forgotten, so the spy of one test is not called in the
  // next.
  api.onAuthLogout();
  endSession();
  vi.useRealTimers();
});

/** What goes to the REST backend without the REST client. */
const calls: [name: string, call: () => Promise<object>, path: string, carried?: string][] = [
  ['a picture', () => api.uploadAvatar(7, picture), 'company_users/7/avatar', ' avatar'],
  ['an import', () => api.uploadAsanaJSON(picture, 'p'), 'upload-asana-json/p', ' file'],
  ['a list', () => api.downloadCsv('p'), 'load-project-csv/p'],
  ['payments', () => api.downloadInvoicePaymentsCsv(5), 'invoice_payments/csv'],
  ['an export', () => api.downloadAccountData(), 'company/export-data'],
  ['a profile', () => updateGlobalProfile({ name: 'Ada' }, picture), 'users/profile', ' avatar,name'],
  ['a vault', () => authorizedFetch({ url: '/vault' }), 'vault'],
];

test.each(calls)('%s is sent once more with a renewed token', async (_, call, path, carried = '') => {
  server = (url, token) => {
    // Comes before the check of the token: a refresh carries none and would otherwise get a 401
    // itself.
    if (url.endsWith('auth/refresh')) return Response.json({ access_token: 'new', refresh_token: 'r2' });
    return Response.json({ company_user: { id: 7 } }, { status: token === 'Bearer new' ? 200 : 401 });
  };
  expect(await call()).toMatchObject({ success: true });
  // The fields are the same in the first and third entries: the second try carries the whole form
  // again, not just the new token.
  expect(log).toEqual([
    `/api/${path} Bearer old${carried}`,
    '/api/auth/refresh null',
    `/api/${path} Bearer new${carried}`,
  ]);
});

test('all of them and the REST client wait for one refresh, whose refusal signs out; each says what failed', async () => {
  // The first request to hear of the refusal ends the session. The others still report their own
  // failure, because `sendSigned` handles "refused" before it looks whether the sender is still
  // signed in.
  const signOut = vi.fn(endSession);
  api.onAuthLogout(signOut);
  server = () => Response.json({}, { status: 401 });
  // Not awaited yet, since the clock has to move first. `allSettled` also keeps the reason of a
  // call that rejects, so thrown and returned failures can be compared in one list: `tasks` first,
  // then the order of `calls`.
  const results = Promise.allSettled([api.get('tasks'), ...calls.map(([, call]) => call())]);
  // Without tab locks a refused refresh looks up to 10 times, 200 ms apart, for tokens from
  // another tab. That makes 2000 ms, which 3000 covers.
  await vi.advanceTimersByTimeAsync(3000);
  expect((await results).map((result) => (result.status === 'fulfilled' ? result.value : result.reason))).toEqual([
    { success: false, authExpired: true },
    { success: false, status: 401 },
    { success: false, authExpired: true, status: 401, message: 'Upload error' },
    { success: false, status: 401, message: 'Error downloading CSV' },
    { success: false, status: 401, message: 'Error downloading CSV' },
    { success: false, authExpired: true, status: 401, message: '' },
    { success: false, authExpired: true, status: 401, message: 'HTTP 401: {}' },
    { success: false, status: 401, error: 'An error occurred', data: {} },
  ]);
  // Eight requests got a 401, yet they share one refresh. The sign-out is not counted, as each
  // waiting request asks for it.
  expect(log.filter((request) => request.includes('refresh'))).toHaveLength(1);
  expect(signOut).toHaveBeenCalled();
});

test('nothing is sent again in the name of somebody who signed in meanwhile', async () => {
  server = (url) => {
    if (!url.endsWith('auth/refresh')) return Response.json({}, { status: 401 });
    // The other person signs in after the refresh has left and before its answer is there, so the
    // tokens `new` and `r2` belong to a session that is over.
    startSession(sampleUserData({ user_id: 2, access_token: 'theirs', refresh_token: 'r7' }));
    return Response.json({ access_token: 'new', refresh_token: 'r2' });
  };
  const results = await Promise.all([api.post('tasks'), authorizedFetch({ url: '/vault', method: 'POST' })]);
  expect(results).toEqual(Array(2).fill({ success: false, signedOut: true }));
  // A fourth entry would mean that a change of the first person was made with the token of the
  // second.
  expect(log).toEqual(['/api/tasks Bearer old', '/api/vault Bearer old', '/api/auth/refresh null']);
  expect(getToken()).toBe('theirs');
});

test('an authorisation of the caller stays, and its refusal renews nothing', async () => {
  server = () => Response.json({}, { status: 401 });
  const headers = { Authorization: 'Bearer theirs' };
  await Promise.all([api.get('x', {}, headers), authorizedFetch({ url: '/y', headers })]);
  // No refresh in the log: `sendSigned` returns early when the caller brought an Authorization
  // header.
  expect(log).toEqual(['/api/x Bearer theirs', '/api/y Bearer theirs']);
});

test('the realtime server gets no token, and its 401 renews nothing', async () => {
  server = () => Response.json({}, { status: 401 });
  await Promise.all([api.upload([picture]), api.getMetaData('https://a.test')]);
  // Only the end of each entry is compared, which leaves the server's base address open.
  expect(log).toEqual([expect.stringMatching(/\/upload null files$/), expect.stringMatching(/\/meta-scrape null$/)]);
});
