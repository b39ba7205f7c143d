// @vitest-environment node
import { createServer, type RequestListener, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { sampleUserData } from '#testing/samples/person.ts';
import { endSession, readSession, startSession } from '../session/session.ts';
import { api } from './ApiClient.ts';
import { NO_ANSWER } from './noAnswer.ts';

// A browser's storage around the platform's own fetch, which an imitated browser would replace by its own.
const settings = await vi.hoisted(async () => {
  // The hoisted block runs before the static imports, so happy-dom has to be imported in here.
  const { Window } = await import('happy-dom');
  const window = new Window({ url: 'http://localhost/' });
  const { localStorage, sessionStorage } = window;
  // A lock is granted at once: `request` just runs the callback.
  const navigator = { locks: { request: (_name: string, _options: object, run: () => unknown) => run() } };
  for (const [name, value] of Object.entries({ window, localStorage, sessionStorage, navigator })) {
    Object.defineProperty(globalThis, name, { value, configurable: true });
  }
  // The port is not known yet. `beforeAll` writes the address into this same object, which the
  // mocked settings module hands out.
  return { API_BASE: '', SOCKET_BASE: '' };
});
vi.mock('../settings.ts', () => ({ settings }));
vi.mock('../errors/alerts.ts', () => ({ sendApiErrorAlert: vi.fn() }));
vi.mock('#ui/toasts/toasts.ts', () => ({ toastError: vi.fn() }));

let server: Server;
let answer: RequestListener;

beforeAll(async () => {
  server = createServer((request, response) => answer(request, response));
  // Port 0 lets the system choose a free one.
  await new Promise<void>((listening) => server.listen(0, '127.0.0.1', listening));
  settings.API_BASE = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});

afterAll(() => {
  // `close` waits for open connections, and `fetch` may keep some alive, so they are ended first.
  server.closeAllConnections();
  server.close();
});

beforeEach(() => {
  for (const level of ['error', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  startSession(sampleUserData({ access_token: 'old', refresh_token: 'r1' }));
});

test('three requests that find the token expired cause one refresh and are sent again as they were', async () => {
  const log: string[] = [];
  const refuse: (() => void)[] = [];
  answer = ({ method, url, headers }, response) => {
    log.push(`${method} ${url} ${headers.authorization}`);
    // The refresh is answered at once, but each 401 is held back until the third request has come
    // in. `push` returns the new length, so the third releases them all, and no request can start
    // out with the new token.
    if (url === '/api/auth/refresh') response.end('{"access_token":"new","refresh_token":"r2"}');
    else if (headers.authorization === 'Bearer new') response.end('{"ok":true}');
    else if (refuse.push(() => response.writeHead(401).end('{}')) === 3) refuse.forEach((run) => run());
  };
  const results = await Promise.all([api.get('a', { q: 1 }), api.post('b/', { c: 2 }), api.delete('d?id=3')]);
  expect(results).toEqual(Array(3).fill({ success: true, ok: true }));
  // The first three entries are the refused requests. The rest is sorted because the order in
  // which they are sent again is not fixed. The full comparison also proves that there was one
  // refresh, sent without an authorization header.
  expect(log.slice(3).sort()).toEqual([
    'DELETE /api/d?id=3 Bearer new',
    'GET /api/a?q=1 Bearer new',
    'POST /api/auth/refresh undefined',
    'POST /api/b Bearer new',
  ]);
  expect(readSession()).toMatchObject({ access_token: 'new', refresh_token: 'r2' });
});

test.each([
  ['an answer cut off', { error: NO_ANSWER }],
  ['a dead server', { error: NO_ANSWER }],
  ['a gateway page', { error: NO_ANSWER }],
  ['a caller that leaves', { aborted: true }],
  ['a sender that signs out', { signedOut: true }],
])('%s ends in a result', async (trouble, expected) => {
  const caller = new AbortController();
  answer = (_, response) => {
    // The connection is cut only once the first bytes are written, so the failure strikes while
    // the body is read and not before the headers.
    if (trouble === 'an answer cut off') response.writeHead(200).write('{"ti', () => response.destroy());
    if (trouble === 'a dead server') response.destroy();
    if (trouble === 'a gateway page') response.writeHead(502).end('<html>');
    if (trouble === 'a caller that leaves') caller.abort();
    if (trouble === 'a sender that signs out') {
      // The session ends before the answer leaves, so a good answer finds its sender signed out.
      endSession();
      response.end('{}');
    }
  };
  expect(await api.get('x', {}, {}, false, caller.signal)).toMatchObject({ success: false, ...expected });
});
