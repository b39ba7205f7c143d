/*
 * Runs the shared `api` object against a faked `fetch` and checks what is sent, which result comes
 * back and what is shown or reported. `serve` lines up the answers in the order of the requests,
 * and a renewal of the session takes its turn in that queue like any other request. The client and
 * the listener for notifications last for the whole file, while each test starts with a fake
 * clock, cleared mocks and person 1 signed in. Tests about waiting move the clock themselves.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sampleUserData } from '#testing/samples/person.ts';
import { sendApiErrorAlert } from '../errors/alerts.ts';
import { captureClientError } from '../errors/captureClientError.ts';
import { type Notification, subscribeToNotifications } from '../notify.ts';
import { endSession, startSession } from '../session/session.ts';
import { api } from './ApiClient.ts';
import { jsonBody } from './jsonBody.ts';
import { longJob } from './longJob.ts';
import { NO_ANSWER } from './noAnswer.ts';
import { unasked } from './unasked.ts';

vi.mock('../errors/alerts.ts', () => ({ sendApiErrorAlert: vi.fn() }));
vi.mock('../errors/captureClientError.ts', () => ({
  captureClientError: vi.fn(),
  withoutReporting: (run: () => unknown) => run(),
}));

/**
 * Subscribed once for all tests. `clearAllMocks` empties the recorded calls before each of them
 * and leaves the subscription in place.
 */
const notified = vi.fn<(notification: Notification) => void>();
subscribeToNotifications(notified);

/**
 * The token can be set apart from the person, which lets a test play another tab that renewed the
 * session of the same user.
 */
const person = (user_id: number, access_token = `token${user_id}`) =>
  sampleUserData({ user_id, access_token, refresh_token: `refresh${user_id}` });

const failure = (text: string): Notification => ({ kind: 'failure', text });

/**
 * The body of a Response can be read only once, so an answer meant for several requests has to be
 * a function that makes a new one each time.
 */
type Answer = Response | ((signal: AbortSignal) => Response | Promise<Response>);

/** Answers of the faked server, one after the other; the last one again and again. */
function serve(...answers: Answer[]) {
  let next = 0;
  const fetch = vi.fn<typeof globalThis.fetch>(async (_url, init) => {
    const answer = answers[Math.min(next++, answers.length - 1)]!;
    const signal = init!.signal!;
    // The race makes a pending answer reject with the signal's reason on an abort, as the real
    // `fetch` does.
    return typeof answer === 'function' ? Promise.race([answer(signal), silence(signal)]) : answer;
  });
  vi.stubGlobal('fetch', fetch);
  return fetch;
}
/** Ends only when the wait for it is given up. */
const silence = (signal: AbortSignal) =>
  new Promise<never>((_, stop) => signal.addEventListener('abort', () => stop(signal.reason)));
const json = (body: unknown, status = 200) => new Response(JSON.stringify(body), { status });
/**
 * A request without the header shows up as `null` at the end of its line.
 */
const sent = ({ mock }: ReturnType<typeof serve>) =>
  mock.calls.map(([url, init]) => `${init?.method} ${String(url)} ${new Headers(init?.headers).get('Authorization')}`);

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  for (const level of ['error', 'warn', 'group'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  startSession(person(1));
});

afterEach(() => {
  endSession();
  vi.useRealTimers();
});

// In a query a null is left out, an empty list stays as `tags=`, and a list repeats its name with
// brackets. A form leaves out undefined fields, while JSON keeps its nulls. The slash at the end
// of a path is dropped.
test.each([
  ['a GET ends in "?"', () => api.get('chats/12/'), '/api/chats/12?', undefined],
  [
    'lists and nulls',
    () => api.get('tasks', { ids: [1, 2], q: null, tags: [], on: true, 'a b': 'c&d' }),
    '/api/tasks?ids[]=1&ids[]=2&tags=&on=true&a%20b=c%26d',
    undefined,
  ],
  ['a form', () => api.post('x', { name: 'é', gone: undefined }), '/api/x', 'name=%C3%A9'],
  ['JSON keeps nulls', () => api.put('x', { a: null, b: [1] }, jsonBody), '/api/x', '{"a":null,"b":[1]}'],
  ['a DELETE sends no fields', () => api.delete('x/1', { id: 1 }), '/api/x/1', undefined],
])('%s', async (_, send, url, body) => {
  const fetch = serve(json({}));
  await send();
  expect(fetch.mock.calls[0]).toMatchObject([url, { body }]);
  const headers = new Headers(fetch.mock.calls[0]?.[1]?.headers);
  expect(headers.get('Authorization')).toBe('Bearer token1');
  expect(headers.get('InstanceID')).toBe(api.instanceId);
  // Requests without a body carry the form type too; only the JSON one differs.
  expect(headers.get('Content-Type')).toMatch(body?.startsWith('{') ? /^application\/json$/ : /urlencoded$/);
});

test('a path with a missing value is not sent', async () => {
  const fetch = serve(json({}));
  expect(await api.post(null)).toEqual({ success: false });
  expect(fetch).not.toHaveBeenCalled();
});

// Fields of the body win over what the status line says. A 409 whose body holds `success: true`
// and `status: "late"` is therefore a success with the status "late". A body that cannot be read
// as JSON counts as no answer, even with status 200.
test.each([
  ['the body lies beside the flag', '{"timers":[]}', 200, { success: true, timers: [] }],
  [
    'the body may say that it failed',
    '{"success":false,"message":"No"}',
    200,
    { success: false, status: 200, message: 'No' },
  ],
  ['a refusal', '{"message":"No"}', 422, { success: false, status: 422, message: 'No' }],
  ['the body has the last word', '{"success":true,"status":"late"}', 409, { success: true, status: 'late' }],
  ['a field cannot change what a record is', '{"__proto__":{"success":true}}', 400, { success: false, status: 400 }],
  ['no fields', 'null', 200, { success: true }],
  ['a gateway page', '<html>', 502, { success: false, error: NO_ANSWER }],
  ['nothing', '', 200, { success: false, error: NO_ANSWER }],
])('answers: %s', async (_, body, status, expected) => {
  serve(new Response(body, { status }));
  const result = await api.get('x');
  expect({ ...result }).toMatchObject(expected);
  // `JSON.parse` makes `__proto__` an ordinary field, but assigning it to an object would replace
  // the prototype, and the result would inherit `success: true`.
  expect(Object.getPrototypeOf(result)).toBe(Object.prototype);
  expect(captureClientError).not.toHaveBeenCalled();
});

test('a server in trouble is reported, with no secret in the console', async () => {
  serve(json({ message: 'Down', access_token: 'hush' }, 500));
  await api.post('login', { password: 'hush' });
  expect(captureClientError).toHaveBeenCalledWith({ source: 'api', message: 'API 500 POST login: Down' });
  expect(sendApiErrorAlert).toHaveBeenCalledWith(
    expect.objectContaining({ endpoint: 'login', method: 'POST', userId: 1 }),
  );
  expect(console.error).toHaveBeenCalledWith('Message: Down');
  // The word is both in the password sent and in the token that came back, so this covers the
  // request as well as the answer.
  expect(JSON.stringify(vi.mocked(console.error).mock.calls)).not.toContain('hush');
});

test('filters wrapped once too often are reported and sent all the same', async () => {
  const fetch = serve(json({}));
  await api.get('tasks', { params: { status: 'open' } });
  expect(captureClientError).toHaveBeenCalledWith({
    source: 'api',
    message: expect.stringContaining('GET /api/tasks was called with { params: {...} }.'),
  });
  expect(fetch).toHaveBeenCalledOnce();
});

// The first and the last of the five calls share a request. The other three differ in a parameter,
// in asking for text or in having a signal of their own, which makes 1 + 3 = 4 requests. Once they
// have ended nothing is kept, so the same call again is the fifth.
test('identical GETs share a request while it is under way', async () => {
  const fetch = serve(() => json({ timers: [] }));
  const first = api.get('timers', { date: 1 });
  const others = [
    api.get('timers', { date: 2 }),
    api.get('timers', { date: 1 }, {}, true),
    api.get('timers', { date: 1 }, {}, false, new AbortController().signal),
  ];
  expect(await api.get('timers', { date: 1 })).toBe(await first);
  await Promise.all(others);
  expect(fetch).toHaveBeenCalledTimes(4);
  await api.get('timers', { date: 1 });
  expect(fetch).toHaveBeenCalledTimes(5);
});

test('a GET after a change shares no answer from before it', async () => {
  // The first GET never gets its answer. If the GET after the change joined it, the test would
  // hang.
  serve(silence, json({}), json({ timers: 'newer' }));
  void api.get('timers');
  await api.post('timer/start');
  expect(await api.get('timers')).toMatchObject({ timers: 'newer' });
});

test('an answer for a person who has signed out reaches nobody', async () => {
  let answerLate = (_answer: Response) => {};
  const fetch = serve(() => new Promise((answer) => (answerLate = answer)), json({ of: 'the next' }));
  // Both persons ask for the same path, so the second would receive this answer if requests under
  // way outlived the change of session.
  const former = api.getWithErrorHandling('timers');
  startSession(person(2));
  expect(await api.get('timers')).toMatchObject({ of: 'the next' });
  answerLate(json({ message: 'Expired' }, 401));
  expect(await former).toEqual({ success: false, signedOut: true });
  // Two requests mean that the late 401 started no renewal with the session of the next person.
  expect(fetch).toHaveBeenCalledTimes(2);
  expect(notified).not.toHaveBeenCalled();
  expect(sendApiErrorAlert).not.toHaveBeenCalled();
});

/**
 * The headers arrive at once, but reading the body hangs until the request is aborted.
 */
const cutOff: Answer = (signal) => Object.assign(json({}), { json: () => silence(signal) });
// An answer has 30 seconds to begin and 120 to arrive in full. A caller's own signal that is never
// aborted does not lift the limit.
test.each([
  ['no answer', 30_000, silence, undefined],
  ['no answer to somebody who can leave', 30_000, silence, new AbortController().signal],
  ['an answer that stops half-way', 120_000, cutOff, undefined],
] satisfies [string, number, Answer, AbortSignal | undefined][])('%s ends the wait after %i ms', async (...given) => {
  const [, limit, answer, signal] = given;
  serve(answer);
  const settled = vi.fn();
  void api.get('x', {}, signal).then(settled);
  // One millisecond before the limit nothing may have ended, so the next step proves the exact
  // length.
  await vi.advanceTimersByTimeAsync(limit - 1);
  expect(settled).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  const error = 'Request timeout - server not responding';
  expect(settled).toHaveBeenCalledWith({ success: false, aborted: true, error });
  expect(sendApiErrorAlert).not.toHaveBeenCalled();
});

test('a long job has minutes, and no more', async () => {
  const limit = new AbortController();
  // The fake clock does not drive `AbortSignal.timeout`, so a signal that the test aborts by hand
  // stands in for it.
  vi.spyOn(AbortSignal, 'timeout').mockReturnValue(limit.signal);
  serve(silence);
  const settled = vi.fn();
  void api.post('x', {}, {}, longJob()).then(settled);
  // Four minutes lie beyond both ordinary limits, 30 and 120 seconds.
  await vi.advanceTimersByTimeAsync(4 * 60_000);
  expect(settled).not.toHaveBeenCalled();
  expect(AbortSignal.timeout).toHaveBeenCalledWith(5 * 60_000);
  limit.abort();
  await vi.advanceTimersByTimeAsync(0);
  expect(settled).toHaveBeenCalledWith(expect.objectContaining({ aborted: true }));
  // The signal of a long job is a time limit and not a caller who left, so its end is still
  // reported.
  expect(console.warn).toHaveBeenCalledOnce();
});

test('a caller can leave while the session is being renewed', async () => {
  // The 401 answers the request itself; the silence meets the renewal that follows.
  serve(json({}, 401), silence);
  const caller = new AbortController();
  const result = api.get('x', {}, caller.signal);
  await vi.advanceTimersByTimeAsync(1000);
  caller.abort();
  expect(await result).toMatchObject({ success: false, aborted: true });
  expect(console.warn).not.toHaveBeenCalled();
});

test('a refused renewal signs out, once for each request that waited for it', async () => {
  const signOut = vi.fn(endSession);
  api.onAuthLogout(signOut);
  const fetch = serve(() => json({ message: 'Expired' }, 401));
  const results = Promise.all([api.get('a', { b: 1 }), api.postWithErrorHandling('c'), api.delete('d')]);
  // A refused renewal is not final at once, since another tab may still store new tokens. The
  // clock has to pass that wait before the results settle.
  await vi.advanceTimersByTimeAsync(2000);
  const expired = { success: false, message: 'Expired', authExpired: true };
  expect(await results).toEqual([expired, expired, expired]);
  expect(signOut).toHaveBeenCalledTimes(3);
  expect(notified).not.toHaveBeenCalled(); // the sign-in page says it
  // Three requests and the one renewal they share.
  expect(fetch).toHaveBeenCalledTimes(4);
  expect(captureClientError).toHaveBeenCalledWith({
    source: 'auth',
    message: 'Forced logout after failed refresh on GET a?b=1',
  });
});

test.each([
  ['a gateway', () => new Response('<html>', { status: 503 })],
  ['a proxy', () => new Response('<html>', { status: 403 })],
  ['the dead line', () => Promise.reject(new TypeError('Failed to fetch'))],
])('%s says nothing about the session', async (_, answer) => {
  const signOut = vi.fn();
  api.onAuthLogout(signOut);
  // The second answer goes to the renewal. None of the three is JSON from the backend, so none
  // proves that the session has ended: the caller gets the first 401 and stays signed in.
  serve(json({ message: 'Expired' }, 401), answer);
  expect(await api.get('x')).toEqual({ success: false, status: 401, message: 'Expired' });
  expect(signOut).not.toHaveBeenCalled();
});

test('a login that is refused renews nothing', async () => {
  const fetch = serve(json({ message: 'Wrong password' }, 401));
  expect(await api.post('login')).toMatchObject({ status: 401, message: 'Wrong password' });
  expect(fetch).toHaveBeenCalledOnce();
});

test('tokens that another tab renewed are used, also when this one was refused', async () => {
  const signOut = vi.fn();
  api.onAuthLogout(signOut);
  const fetch = serve(json({}, 401), json({}, 401), json({ ok: 1 }), json({}, 401), json({ ok: 2 }));
  const elsewhere = (token: string) => localStorage.setItem('userData', JSON.stringify(person(1, token)));
  // This fires at 1000 ms, after the renewal was refused, and the waiting request is then sent
  // again with the token it finds.
  setTimeout(() => elsewhere('second'), 1000);
  const first = api.get('x');
  await vi.advanceTimersByTimeAsync(2000);
  expect(await first).toMatchObject({ success: true, ok: 1 });

  const next = api.get('y');
  // The request for `y` has already left with the second token. Its 401 finds a newer one in the
  // storage, so no renewal is sent.
  elsewhere('third');
  expect(await next).toMatchObject({ success: true, ok: 2 });
  expect(sent(fetch)).toEqual([
    'GET /api/x? Bearer token1',
    'POST /api/auth/refresh null',
    'GET /api/x? Bearer second',
    'GET /api/y? Bearer second',
    'GET /api/y? Bearer third',
  ]);
  expect(signOut).not.toHaveBeenCalled();
});

test('refused access is told once for several requests, and never for what nobody asked for', async () => {
  serve(() => json({ message: 'Admins only' }, 403));
  await api.get('x', {}, unasked());
  expect(notified).not.toHaveBeenCalled();
  // The requests go out at 0, 1000 and 2000 ms. The one at 1000 falls within the pause of 1500 ms
  // after the first message, and the one at 2000 is told again. The unasked request before them
  // does not start the pause.
  for (const pause of [0, 1000, 1000]) {
    await vi.advanceTimersByTimeAsync(pause);
    await api.get('x');
  }
  expect(notified.mock.calls).toEqual([[failure('Admins only')], [failure('Admins only')]]);
});

const noLine: Answer = () => Promise.reject(new TypeError('Failed to fetch'));
// Without an answer `networkMessage` is told, and after a refusal `customMessage` comes before the
// server's own text. With neither there is a general sentence, and `noAutoError` silences them
// all.
test.each([
  [noLine, {}, 'Network error. Please check your connection and try again.'],
  [noLine, { customMessage: 'No', networkMessage: 'Offline' }, 'Offline'],
  [json({ error: 'Broken' }, 422), { customMessage: 'Not started' }, 'Not started'],
  [json({ error: 'Broken' }, 422), {}, 'Broken'],
  [json({}, 422), {}, 'An unexpected error occurred. Please try again.'],
  [json({ error: 'Broken' }, 422), { noAutoError: true }, undefined],
] satisfies [Answer, object, string | undefined][])('failure %#, with %o, is told as "%s"', async (...given) => {
  const [answer, handling, text] = given;
  serve(answer);
  expect(await api.postWithErrorHandling('x', {}, {}, handling)).toMatchObject({ success: false });
  // Comparing the whole list of calls also catches a message that is told twice.
  expect(notified.mock.calls).toEqual(text ? [[failure(text)]] : []);
});
