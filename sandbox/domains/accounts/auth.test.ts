/*
 * Tests signing in, renewing a session and being shut out of a company, with a server and a clock
 * started anew for each test. A login yields an access token, tried out through askWith, and a
 * refresh token, which is exchanged for a new pair. Time is moved by hand, so expiry can be tested
 * to the second.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { type TestClock, testClock } from '../../clock.ts';
import { who } from '../../demoIds.ts';
import { type Ask, askWith, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let clock: TestClock;
let server: Sandbox;
let ask: Ask;
beforeEach(async () => {
  clock = testClock('2026-03-02T10:00:00Z');
  server = await startSandbox({ clock });
  ask = await signIn(server);
});
afterEach(() => server.close());

/**
 * The blank and the capital in the address make each login here also check that both are ignored.
 */
const login = (user: number, password = 'demo-Pass1') =>
  ask('POST login', { email: ` User${user}@demo.test`, password });

it('signs people in with their role and company', async () => {
  expect(await login(2)).toMatchObject({
    status: 'active',
    access_token: expect.any(String),
    refresh_token: expect.any(String),
    expires_in: 3600,
    user_id: 2,
    role: 'admin',
    companyUser: { id: 1002, company_id: 101, user_role: 'admin' },
  });
});

it('tells how far people are with their set-up', async () => {
  expect(await login(1)).toMatchObject({ setup_pending_count: 2, setup_completed_at: null });
  expect(await login(2)).toMatchObject({ setup_pending_count: 0, setup_completed_at: '2025-09-03 11:15:00' });
  expect(await login(9)).toMatchObject({ setup_pending_count: 4, setup_completed_at: null });
  expect(await login(6)).toMatchObject({ setup_pending_count: 0 });
});

// The first two cases expect the same pattern: the message speaks of details but mentions neither
// password nor mail, so it doesn't tell which was wrong. The password 'demo-pass1' differs only in
// its small p, and undefined falls back to the default one.
it.each([
  ['a wrong password', 1, 'demo-pass1', /^(?!.*(password|mail)).*details/i],
  ['an unknown person', 99, undefined, /^(?!.*(password|mail)).*details/i],
  ['an inactive member', 5, undefined, /not active/],
  ['a worker', 8, undefined, /not active/],
])('turns away %s', async (_, user, password, message) => {
  const answer = await login(user, password);
  expect(answer).toMatchObject({ http: 401, success: false, message: expect.stringMatching(message) });
  expect(server.records.sessions).toEqual([]);
});

it('renews a session that ran out, once for two tabs that ask together', async () => {
  const { refresh_token } = await login(1);
  const refresh = (token: unknown) => ask('POST auth/refresh', { refresh_token: token });
  const isIn = async (token: unknown) => (await askWith(server, token)('GET status-list')).success;

  const first = await refresh(refresh_token);
  expect(await isIn(first.access_token)).toBe(true);
  // After 59 seconds the used refresh token still yields the very same pair, as a second tab
  // needs; at 60 it is refused.
  clock.pass(59);
  expect(await refresh(refresh_token)).toEqual(first);
  clock.pass(1);
  expect(await refresh(refresh_token)).toMatchObject({ http: 401, success: false });

  server.steering.expireAccessTokens();
  expect(await isIn(first.access_token)).toBe(false);
  expect(await isIn((await refresh(first.refresh_token)).access_token)).toBe(true);
});

it('signs a person out whose company shut them out, before they enter another one', async () => {
  const { access_token, refresh_token } = await login(1);
  // Changes the row directly and not through a route, so the refusals below must come from the
  // member's status. A new login then lands in company 102, where the same person has another
  // membership.
  server.records.companyUsers = server.records.companyUsers.map((row) =>
    row.id === 1001 ? { ...row, status: 'inactive' } : row,
  );
  expect(await askWith(server, access_token)('GET load-clients')).toMatchObject({ http: 401, success: false });
  expect(await ask('POST auth/refresh', { refresh_token })).toMatchObject({ http: 401, success: false });
  expect(await login(1)).toMatchObject({ companyUser: { id: 1101, company_id: 102 } });
});

it('ends the sessions of whoever is shut out, also for when they are let in again', async () => {
  const [mara, { access_token, refresh_token }] = [await signIn(server, 1), await login(4)];
  // Both changes come before the old tokens are tried: with the member active again, a 401 shows
  // that the sessions were ended and not just blocked meanwhile.
  for (const status of ['inactive', 'active']) await mara(`PUT company_users/${who.theo}`, { status });
  expect(await askWith(server, access_token)('GET load-clients')).toMatchObject({ http: 401 });
  expect(await ask('POST auth/refresh', { refresh_token })).toMatchObject({ http: 401 });
  expect(await login(4)).toMatchObject({ http: 200 });
});
