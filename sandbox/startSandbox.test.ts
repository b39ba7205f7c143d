import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, expect, it } from 'vitest';
import { testClock } from './clock.ts';
import { later } from './later.ts';
import { routes } from './routes.ts';
import { signIn } from './signIn.ts';
import { type Sandbox, type SandboxOptions, startSandbox } from './startSandbox.ts';

const running = new Set<Sandbox>();
async function start(options?: SandboxOptions): Promise<Sandbox> {
  const server = await startSandbox(options);
  running.add(server);
  return server;
}
async function stop(server: Sandbox): Promise<void> {
  running.delete(server);
  await server.close();
}
afterEach(() => Promise.all([...running].map(stop)));

it.each([
  ['nobody', undefined, 'GET status-list', 401],
  ['a guest, for staff', 6, 'GET today_note', 403],
  ['a member, for owners', 4, 'PUT status-list/update/all', 403],
  ['a missing field', undefined, 'POST auth/refresh', 422],
  ['a request that comes later', 1, `GET load-all-clients`, 501],
  ['an unknown request', 1, 'GET no-such-thing', 404],
])('refuses %s', async (_, user, request, status) => {
  const ask = await signIn(await start(), user);
  expect(await ask(request)).toMatchObject({ http: status, success: false, message: expect.any(String) });
});

it('names each missing field', async () => {
  const ask = await signIn(await start());
  expect(await ask('POST auth/refresh', { refresh_token: '' })).toMatchObject({
    errors: { refresh_token: ['The refresh token field is required.'] },
  });
});

it('fails and waits as steered, and notes every request', async () => {
  const server = await start();
  const ask = await signIn(server, 1);
  server.steering.fail('GET status-list', 502, '<h1>Bad gateway</h1>');
  server.steering.delay('GET status-list', 30);

  await expect(ask('GET status-list')).rejects.toThrow(SyntaxError); // a page, not JSON
  const asked = performance.now();
  expect(await ask('GET status-list', { page: '2' })).toMatchObject({ http: 200 });
  expect(performance.now() - asked).toBeGreaterThan(25);

  expect(server.steering.received('GET status-list')).toMatchObject([
    { userId: 1, status: 502 },
    { userId: 1, status: 200, url: '/api/status-list?page=2', sent: { page: '2' } },
  ]);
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
    const response = await fetch(`${second.url}/api/today_note`, {
      headers: { authorization: `Bearer ${session.access_token}` },
    });
    expect(await response.json()).toEqual({ success: true, notes: '<p>Buy stamps</p>' });
  } finally {
    rmSync(folder, { recursive: true });
  }
});

it('lists no request as coming later that it answers', () => {
  expect(later.filter((request) => request in routes)).toEqual([]);
});
