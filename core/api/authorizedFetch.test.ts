/*
 * Replaces the global `fetch` with a mock and checks what `authorizedFetch` makes of each reply,
 * what it sends, and what is left when a wait or a session ends early. A session with a known
 * token starts before each test, which is where the expected `Bearer token` comes from, and ends
 * after it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sampleUserData } from '#testing/samples/person.ts';
import { endSession, startSession } from '../session/session.ts';
import { authorizedFetch } from './authorizedFetch.ts';
import { NO_ANSWER } from './noAnswer.ts';

const server = vi.fn<typeof fetch>();

beforeEach(() => {
  vi.stubGlobal('fetch', server.mockReset());
  // `authorizedFetch` logs the failures it catches, and several cases fail on purpose.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  startSession(sampleUserData({ auth_token: 'token' }));
});

afterEach(endSession);

// A refusal's `error` is taken from the `message` of its body, so the 409 gives "No" and not "x".
// In the list with gaps every key is a number, so {"2":{"id":1}} becomes [{"id":1}].
test.each([
  ['fields', '{"items":[1]}', 200, { success: true, items: [1], data: { items: [1] } }],
  ['data of its own', '{"data":[1],"count":1}', 200, { success: true, data: [1], count: 1 }],
  ['a bare list', '[{"id":1}]', 200, { success: true, data: [{ id: 1 }] }],
  ['a bare list with gaps', '{"2":{"id":1}}', 200, { success: true, data: [{ id: 1 }] }],
  ['null', 'null', 200, { success: true }],
  ['nothing', '', 200, { success: true, data: {} }],
  ['a failure of its own', '{"success":false,"error":"No"}', 200, { success: false, error: 'No' }],
  [
    'a refusal',
    '{"message":"No","error":"x"}',
    409,
    { success: false, status: 409, error: 'No', data: { message: 'No', error: 'x' } },
  ],
  ['a refusal without a word', '{}', 403, { success: false, status: 403, error: 'An error occurred', data: {} }],
  ['a gateway page', '<html>', 502, { success: false, status: 502, error: 'An error occurred' }],
  ['no answer', new TypeError('Failed to fetch'), 0, { success: false, error: NO_ANSWER }],
])('answers %s', async (_, body, status, expected) => {
  // A case that is not text is thrown, as `fetch` does when no response arrives.
  if (typeof body === 'string') server.mockResolvedValueOnce(new Response(body, { status }));
  else server.mockRejectedValueOnce(body);
  expect(await authorizedFetch({ url: '/vault' })).toMatchObject(expected);
});

test('sends JSON and a query; the caller has the last word on headers', async () => {
  // Builds a new response for each call, since the body of a response can be read only once.
  server.mockImplementation(async () => Response.json({}));
  const headers = { 'Content-Type': 'text/plain' };
  await authorizedFetch({ url: '/vault/personal', method: 'POST', data: { id: null }, params: { q: 'a b' }, headers });
  await authorizedFetch({ url: '/vault' });
  const sent = server.mock.calls.map(([url, init]) => {
    const sentHeaders = new Headers(init?.headers);
    return [init?.method, url, init?.body, sentHeaders.get('Content-Type'), sentHeaders.get('Authorization')];
  });
  // The body stays JSON under the caller's `text/plain`, and keeps the null that a form would
  // drop.
  expect(sent).toEqual([
    ['POST', '/api/vault/personal?q=a%20b', '{"id":null}', 'text/plain', 'Bearer token'],
    ['GET', '/api/vault', null, 'application/json', 'Bearer token'],
  ]);
});

test('a server that hangs counts as one that does not answer', async () => {
  const limit = new AbortController();
  vi.spyOn(AbortSignal, 'timeout').mockReturnValueOnce(limit.signal);
  // This promise settles only through the abort event, so the test has to abort after the request
  // has begun.
  server.mockImplementationOnce(
    (_, init) => new Promise((_resolve, reject) => init!.signal!.addEventListener('abort', () => reject(new Error()))),
  );
  const answer = authorizedFetch({ url: '/vault' });
  limit.abort();
  expect(await answer).toEqual({ success: false, error: NO_ANSWER });
});

test('an answer for somebody who has signed out reaches nobody', async () => {
  server.mockImplementationOnce(async () => {
    endSession();
    return Response.json({ message: 'secret' }, { status: 409 });
  });
  // `toEqual` also fails on surplus fields, so neither the message nor the 409 may come through.
  expect(await authorizedFetch({ url: '/vault' })).toEqual({ success: false, signedOut: true });
});
