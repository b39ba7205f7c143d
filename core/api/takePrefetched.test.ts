/*
 * Runs the real `prefetch.js` before the client is loaded and checks which requests leave, and
 * whether the client uses the early answer or asks again. The order is fixed: store the session,
 * run the script, then import the client, because `takePrefetched.ts` reads `window.prefetched`
 * once, on loading. For the same reason the client is imported inside the tests.
 */
import { readFileSync } from 'node:fs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sampleOwnerSummary } from '#testing/samples/ownerSummary.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import type { UserData } from '../records/person.ts';

// The same base as `prefetch` gives the script. Early requests are found by their whole address,
// so with two different bases none would be taken over.
vi.mock('../settings.ts', () => ({ settings: { API_BASE: 'https://api.example' } }));
vi.mock('../errors/alerts.ts', () => ({ sendApiErrorAlert: vi.fn() }));

const owner = sampleUserData({ access_token: 'old', refresh_token: 'r1' });
/**
 * The start of a log entry; a test adds the token, as in `${ASKED} old`.
 */
const ASKED = 'https://api.example/api/home/owner-summary? Bearer';
const RENEWED = 'https://api.example/api/auth/refresh null';
let server: (token: string | null) => Response | Promise<Response>;
let log: string[];

const store = (session: UserData) => localStorage.setItem('userData', JSON.stringify(session));

/** What a page sends while the client's own code is on its way. */
function prefetch(path: string): void {
  history.replaceState(null, '', path);
  const script = document.createElement('script');
  script.dataset.apiBase = 'https://api.example';
  // `currentScript` is null for code that runs through `new Function`, so the element with the
  // base address is put there by hand.
  vi.spyOn(document, 'currentScript', 'get').mockReturnValue(script);
  // oxlint-disable-next-line no-new-func
  new Function(readFileSync('app/public/prefetch.js', 'utf8'))();
}

beforeEach(() => {
  for (const level of ['error', 'warn', 'group'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  log = [];
  vi.stubGlobal('fetch', async (url: string, { headers }: RequestInit) => {
    const token = new Headers(headers).get('Authorization');
    log.push(`${url} ${token}`);
    // Refreshes are answered here, so `server` only decides about the other requests.
    return url.endsWith('/refresh') ? Response.json({ access_token: 'new' }) : server(token);
  });
});
afterEach(() => {
  localStorage.clear();
  // Loading the client leaves null here, which would keep the script of the next test from sending
  // anything.
  Reflect.deleteProperty(window, 'prefetched');
  // Makes the next import run `takePrefetched.ts` anew and pick up that test's early requests.
  vi.resetModules();
});

test.each<[string, UserData | undefined, string]>([
  ['a visitor', undefined, '/home'],
  ['a member', sampleUserData({ role: 'user', access_token: 'old' }), '/home'],
  ['an owner on another page', owner, '/days'],
])('%s has nothing sent early', (_, session, path) => {
  if (session) store(session);
  prefetch(path);
  expect(log).toEqual([]);
});

test('nothing is sent early when the client was faster', async () => {
  store(owner);
  await import('./takePrefetched.ts');
  prefetch('/home');
  expect(log).toEqual([]);
});

const summary = () => Response.json(sampleOwnerSummary({ computed_at: 'now' }));
const renewed = (token: string | null) => token === 'Bearer new';

// Each case has a server, something that happens between the early request and the client's start,
// and the requests expected in all. In the third, the early answer was asked for with `old` while
// the session now holds `new`, so it is dropped. In the last, the log already counts the current
// request: at length 1 the connection fails, at 2 the summary comes.
test.each<[string, typeof server, () => void, string[]]>([
  ['is taken over', summary, () => undefined, [`${ASKED} old`]],
  [
    'renews the session when it is a refusal',
    (token) => (renewed(token) ? summary() : Response.json({}, { status: 401 })),
    () => undefined,
    [`${ASKED} old`, RENEWED, `${ASKED} new`],
  ],
  [
    'is dropped when the session is another by now',
    summary,
    () => store({ ...owner, access_token: 'new' }),
    [`${ASKED} old`, `${ASKED} new`],
  ],
  [
    'is asked for again when the connection failed',
    () => (log.length > 1 ? summary() : Promise.reject(new Error('Failed to fetch'))),
    () => undefined,
    [`${ASKED} old`, `${ASKED} old`],
  ],
])("the answer to an owner's first request %s", async (_, answer, happenMeanwhile, requests) => {
  server = answer;
  store(owner);
  prefetch('/home');
  happenMeanwhile();
  const { getOwnerSummary } = await import('../services/home.ts');
  expect(await getOwnerSummary()).toMatchObject({ success: true, computed_at: 'now' });
  expect(log).toEqual(requests);
  await getOwnerSummary();
  // An early answer serves one caller only, so the second call sends exactly one more request.
  expect(log).toHaveLength(requests.length + 1);
});
