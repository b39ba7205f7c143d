/*
 * Runs the real server in this process and asks it over HTTP and sockets, so that routes, sign-in,
 * steering and storage are tested together. Tests also reach into `records` and `steering` of the
 * running server, to compare what it holds with what it answered. Servers opened through `start`
 * are stopped after the test, unless it has stopped them itself. Tests of a restart pass a
 * snapshot file and stop the first server before they start the next on the same file.
 */
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { get, type IncomingMessage } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { io } from 'socket.io-client';
import { afterEach, expect, it } from 'vitest';
import { testClock } from './clock.ts';
import { listen } from './listen.ts';
import { SOCKET_PATH } from './realtime.ts';
import { signIn } from './signIn.ts';
import { type Sandbox, type SandboxOptions, startSandbox } from './startSandbox.ts';

const running = new Set<Sandbox>();
async function start(options?: SandboxOptions): Promise<Sandbox> {
  const server = await startSandbox(options);
  running.add(server);
  return server;
}
async function stop(server: Sandbox): Promise<void> {
  // Taken out before closing, so that `afterEach` does not close a server twice.
  running.delete(server);
  await server.close();
}
afterEach(() => Promise.all([...running].map(stop)));

it.each([
  ['nobody', undefined, 'GET status-list', 401],
  ['a guest, for staff', 6, 'GET today_note', 403],
  ['a member, for owners', 4, 'PUT status-list/update/all', 403],
  ['a missing field', undefined, 'POST auth/refresh', 422],
  ['an unknown request', 1, 'GET no-such-thing', 404],
])('refuses %s', async (_, user, request, status) => {
  // Without a user number `signIn` sends no token, which is how "nobody" asks.
  const ask = await signIn(await start(), user);
  expect(await ask(request)).toMatchObject({ http: status, success: false, message: expect.any(String) });
});

it('names each missing field', async () => {
  const ask = await signIn(await start());
  // An empty string counts as missing, just as a field that was not sent.
  expect(await ask('POST auth/refresh', { refresh_token: '' })).toMatchObject({
    errors: { refresh_token: ['The refresh token field is required.'] },
  });
});

it('fails and waits as steered, and notes every request', async () => {
  const server = await start();
  const ask = await signIn(server, 1);
  // Steers one answer only: the first request below gets the 502, the second a 200.
  server.steering.fail('GET status-list', 502, '<h1>Bad gateway</h1>');
  server.steering.delay('GET status-list', 30);

  await expect(ask('GET status-list')).rejects.toThrow(SyntaxError); // a page, not JSON
  const asked = performance.now();
  expect(await ask('GET status-list', { page: '2' })).toMatchObject({ http: 200 });
  // A little under the 30 ms asked for, since timers are not exact to the millisecond.
  expect(performance.now() - asked).toBeGreaterThan(25);

  // `toMatchObject` wants lists of equal length, so the failed request and the delayed one must be
  // all that was noted under this name.
  expect(server.steering.received('GET status-list')).toMatchObject([
    { userId: 1, status: 502 },
    { userId: 1, status: 200, url: '/api/status-list?page=2', sent: { page: '2' } },
  ]);
});

it('carries out a request whose answer is lost', async () => {
  const server = await start();
  const ask = await signIn(server, 1);
  // Kept as a number, because `records` is the server's live object and its list grows.
  const before = server.records.timers.length;
  server.steering.loseAnswer('POST timer/start-project-timer');
  // The status and headers still arrive, so `fetch` itself succeeds; reading the body fails when
  // the server cuts the connection after one blank.
  await expect(ask('POST timer/start-project-timer', { task_id: '' })).rejects.toThrow('terminated');
  expect(server.records.timers).toHaveLength(before + 1);
});

it('answers pages of this machine and of the desktop program alone', async () => {
  const { url } = await start();
  const ask = async (headers: Readonly<Record<string, string>>) => {
    const [response] = (await once(get(`${url}/mails`, { headers }), 'response')) as [IncomingMessage];
    // Nobody reads the body, so it is drained to let the connection finish.
    response.resume();
    return [response.statusCode, response.headers['access-control-allow-origin']];
  };
  expect(await ask({ host: 'localhost:4321', origin: 'app://.' })).toEqual([200, 'app://.']);
  expect(await ask({ origin: 'http://localhost:5173' })).toEqual([200, 'http://localhost:5173']);
  // The name merely begins with "localhost", so a check of the beginning alone would let it in.
  expect(await ask({ origin: 'https://localhost.example' })).toEqual([403, undefined]);
  expect(await ask({ host: 'demo.example' })).toEqual([403, undefined]); // a name that was led here

  const connect = async (origin: string) => {
    // Without reconnection a refused socket gives up after one try; whichever event comes first
    // settles the promise.
    const socket = io(url, { path: `${SOCKET_PATH}/socket.io`, extraHeaders: { origin }, reconnection: false });
    const event = await new Promise((done) => {
      for (const name of ['connect', 'connect_error']) socket.on(name, () => done(name));
    });
    socket.close();
    return event;
  };
  expect([await connect('app://.'), await connect('https://demo.example')]).toEqual(['connect', 'connect_error']);
});

it('outlives broken requests, and closes while others wait', async () => {
  const server = await start();
  const post = (type: string, body: string) =>
    fetch(`${server.url}/api/login`, { method: 'POST', headers: { 'content-type': type }, body });
  expect((await post('application/json', '{"email":')).status).toBe(400);
  // The type names no boundary, so the body cannot be split into parts.
  expect((await post('multipart/form-data', 'no parts')).status).toBe(400);

  const socket = io(server.url, { path: `${SOCKET_PATH}/socket.io`, transports: ['websocket'] });
  socket.emit('join-user-room'); // without saying whose
  // Turning this object into text throws, since its `toString` is no function; the handler must
  // not take the server down with it.
  socket.emit('leave-chat', { chatType: { toString: 1 } });
  await listen(server, 1);
  expect(socket.connected).toBe(true);

  server.steering.delay('POST login', 60_000);
  const waiting = post('application/json', '{}');
  // Waits until the held login has reached the server; closing sooner could end the request before
  // it was one that waits.
  await expect.poll(() => server.steering.received('POST login')).toHaveLength(4);
  // Both run together, so the rejection already has a handler when `stop` cuts the connection.
  // Without that cut, closing would wait out the minute.
  await Promise.all([expect(waiting).rejects.toThrow(), stop(server)]);
  socket.close();
  // Starting on the same port fails if the closed server still holds it.
  await start({ port: Number(new URL(server.url).port) });
});

it('serves the files that the demo company has stored, and no others', async () => {
  const { url, records } = await start();
  const stored = [...records.messages, ...records.projectResources].filter((row) => row.file_path);
  expect(stored.length).toBeGreaterThan(0);
  for (const { file_path } of stored) {
    const response = await fetch(`${url}/files/${file_path}`);
    expect(response.headers.get('content-type')).toMatch(
      /^(image\/png|application\/pdf|text\/(markdown|csv); charset=utf-8)$/,
    );
  }
  // The encoded slashes keep `fetch` from resolving the dots itself, so the server gets to see the
  // path that leads out of the folder.
  expect((await fetch(`${url}/files/..%2f..%2fpackage.json`)).status).toBe(404);
});

it('keeps a demo over a restart, who is signed in included', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'sandbox-'));
  try {
    const options = { snapshot: join(folder, 'demo.json'), clock: testClock('2026-03-02T10:00:00Z') };
    const first = await start(options);
    await (
      await signIn(first, 4)
    )('POST today_note', { notes: '<p>Buy stamps</p>' });
    const session = first.records.sessions[0]!;
    await stop(first);

    const second = await start({ ...options, clock: testClock('2026-03-02T10:30:00Z') });
    // Uses the token from before the restart. Signing in anew would make another session and prove
    // nothing about the old one.
    const response = await fetch(`${second.url}/api/today_note`, {
      headers: { authorization: `Bearer ${session.access_token}` },
    });
    expect(await response.json()).toEqual({ success: true, notes: '<p>Buy stamps</p>' });
  } finally {
    rmSync(folder, { recursive: true });
  }
});

it('adds timers and invoices of earlier years once, for measuring', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'sandbox-'));
  try {
    const options = { snapshot: join(folder, 'demo.json'), timers: 500, clients: 30, invoices: 90 };
    const first = await start(options);
    const { timers, timerHistory, clients, invoices, invoiceItems, clientPayments, invoicePayments } = first.records;
    const lists = [timers, timerHistory, clients, invoices, invoiceItems, clientPayments, invoicePayments];
    // A set drops duplicates, so its size equals the length only if no id occurs twice.
    for (const rows of lists) expect(new Set(rows.map(({ id }) => id)).size).toBe(rows.length);
    await signIn(first, 1); // saves the session, and with it all else
    await stop(first);
    // The second start finds 500 timers, 30 clients and 90 invoices in the file, the counts it is
    // asked for, and so must add none.
    expect((await start(options)).records).toMatchObject({ timers, clients, invoices, clientPayments });
    expect([timers, clients, invoices].map(({ length }) => length)).toEqual([500, 30, 90]);
  } finally {
    rmSync(folder, { recursive: true });
  }
});

it('lengthens a demo once more without giving an id twice', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'sandbox-'));
  try {
    // The second round loads what the first has saved and lengthens it from 100 to 200, so new ids
    // must go on after the loaded ones.
    for (const count of [100, 200]) {
      const lists = { tasks: count, tickets: count, projects: count, chats: count, messages: count, changes: count };
      const server = await start({ snapshot: join(folder, 'demo.json'), ...lists });
      const { tasks, projects, messages, changelog } = server.records;
      for (const rows of [tasks, projects, messages, changelog]) {
        // Not an exact count, since the demo may bring more records of its own.
        expect(rows.length).toBeGreaterThanOrEqual(count);
        expect(new Set<unknown>(rows.map(({ id }) => id)).size).toBe(rows.length);
      }
      await signIn(server, 1); // saves the session, and with it all else
      await stop(server);
    }
  } finally {
    // Removes the folder even if an expectation fails; a server still running then is left to
    // `afterEach`.
    rmSync(folder, { recursive: true });
  }
});
