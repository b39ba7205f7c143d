/*
 * Tests registering, naming a company, signing in through Google, resetting passwords and letting
 * in a command-line tool. Each test gets a server and a clock of its own. Requests go out through
 * ask, which has no session here, or through askWith and a token; the tests then check the answer
 * or look straight into server.records. Refusals come back as answers with an http status, so they
 * are compared and not caught.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { type TestClock, testClock } from '../../clock.ts';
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
 * The blanks around the name are there on purpose: the answer to registering must have them
 * trimmed. Cases that need a bad field spread it over these good ones.
 */
const ada = {
  name: ' Ada Holm ',
  email: 'ada@holm.example',
  company: 'Holm & Daughters',
  password: 'secret-1',
  confirm_password: 'secret-1',
};

it('opens an account with a company of its own, where nothing is set up yet', async () => {
  const session = await ask('POST register', ada);
  expect(session).toMatchObject({
    status: 'active',
    name: 'Ada Holm',
    role: 'admin',
    onboarded_at: null,
    setup_pending_count: 8,
  });
  expect((await askWith(server, session.access_token)('GET status-list')).statuses).toHaveLength(13);
  expect(await ask('POST login', ada)).toMatchObject({ status: 'active', user_id: session.user_id });
});

// Each case breaks one rule and names the field that must carry the error. USER1 differs from the
// existing address only in case, which readAddress ignores. The password 'short' has five
// characters, one below the minimum of six, and is sent twice so that the two still agree.
it.each([
  ['an address that has an account', { email: 'USER1@demo.test' }, 'email'],
  ['an address that is none', { email: 'ada' }, 'email'],
  ['blanks for a company', { company: ' ' }, 'company'],
  ['a short password', { password: 'short', confirm_password: 'short' }, 'password'],
  ['two passwords', { confirm_password: 'secret-2' }, 'confirm_password'],
])('opens no account for %s', async (_, fields, field) => {
  // A copy is needed because records are changed in place, and the live object would equal itself.
  // Comparing with it shows that a refused registration leaves no half-made account behind.
  const before = structuredClone(server.records);
  expect(await ask('POST register', { ...ada, ...fields })).toMatchObject({
    http: 422,
    errors: { [field]: [expect.any(String)] },
  });
  expect(server.records).toEqual(before);
});

it('names the company of an account that has none, once', async () => {
  const { access_token } = await ask('POST register', ada);
  // Takes away the membership but keeps the account and its session, which leaves somebody signed
  // in without a company.
  server.records.companyUsers = server.records.companyUsers.filter((row) => row.email !== ada.email);
  const name = (token: unknown) => askWith(server, token)('POST register-company-name', { company_name: 'Holm' });
  expect(await name('nobody')).toMatchObject({ http: 401 });
  expect(await name(access_token)).toMatchObject({ status: 'active', access_token, role: 'admin' });
  expect(await name(access_token)).toMatchObject({ http: 422 });
});

it('ends a sign-in through Google on the page that takes the session from its address', async () => {
  // Following the redirect would lose its status and its address, which are what the test reads.
  const response = await fetch(`${server.url}/api/google_oauth`, { redirect: 'manual' });
  const { pathname, searchParams } = new URL(response.headers.get('location')!, server.url);
  expect([response.status, pathname]).toEqual([302, '/google-auth-success']);
  expect(Object.fromEntries(searchParams)).toMatchObject({
    status: 'active',
    user_id: '1',
    is_superadmin: 'false',
    'companyUser[user_role]': 'admin',
  });
  expect(await askWith(server, searchParams.get('access_token'))('GET status-list')).toMatchObject({ http: 200 });
});

it('sets a new password through the link of a mail, once, and signs everybody out who knew the old one', async () => {
  // A session and a key from before the reset, to be tried again once the password has changed.
  const old = await ask('POST login', { email: 'user4@demo.test', password: 'demo-Pass1' });
  const key = await askWith(server, old.access_token)('POST user/api-tokens', { name: 'Left behind' });
  const answer = await ask('POST forgot-password', { email: 'User4@demo.test' });
  const { to, link } = server.records.mails.at(-1)!;
  expect(to).toBe('user4@demo.test');
  // An unknown address gets the same answer, and no mail.
  expect(await ask('POST forgot-password', { email: 'nobody@demo.test' })).toEqual(answer);
  expect(server.records.mails.at(-1)!.to).toBe('user4@demo.test');

  const token = link!.split('/').at(-1);
  const reset = (fields: object = {}) =>
    ask('POST reset-password', {
      ...{ token, email: 'user4@demo.test', password: 'secret-1', password_confirmation: 'secret-1' },
      ...fields,
    });
  // The wrong address and the unequal passwords go first: neither refusal may use up the token, as
  // the third call still has to succeed with it. The fourth shows that a token works only once.
  expect(await reset({ email: 'user1@demo.test' })).toMatchObject({ http: 422, success: false });
  expect(await reset({ password_confirmation: 'secret-2' })).toMatchObject({ http: 422, success: false });
  expect(await reset()).toMatchObject({ success: true, message: expect.any(String) });
  expect(await reset({ password: 'secret-2', password_confirmation: 'secret-2' })).toMatchObject({ http: 422 });

  for (const token of [old.access_token, key.token]) {
    expect(await askWith(server, token)('GET status-list')).toMatchObject({ http: 401 });
  }
  expect(await ask('POST login', { email: 'user4@demo.test', password: 'demo-Pass1' })).toMatchObject({ http: 401 });
  expect(await ask('POST login', { email: 'user4@demo.test', password: 'secret-1' })).toMatchObject({ http: 200 });
});

it('lets a link to a new password run out after an hour', async () => {
  await ask('POST forgot-password', { email: 'user4@demo.test' });
  // In seconds: at exactly one hour the link is already refused, so the limit itself is outside.
  clock.pass(3600);
  const token = server.records.mails.at(-1)!.link!.split('/').at(-1);
  const sent = { token, email: 'user4@demo.test', password: 'secret-1', password_confirmation: 'secret-1' };
  expect(await ask('POST reset-password', sent)).toMatchObject({ http: 422, success: false });
});

it('lets a command-line tool in once, with a key that its person can take back', async () => {
  const theo = await signIn(server, 4);
  expect(await ask('GET cli-login/details/demo-cli')).toMatchObject({ http: 401 });
  expect(await theo('GET cli-login/details/demo-cli')).toMatchObject({ state: 'demo-cli', init_ip: '192.0.2.17' });
  expect(await theo('POST cli-login/authorize/demo-cli')).toMatchObject({ success: true });
  expect(await theo('POST cli-login/authorize/demo-cli')).toMatchObject({ http: 404 });
  // The list must match in length too, so the refused second try has made no second key.
  expect(server.records.apiTokens.filter((row) => row.user_id === 4)).toMatchObject([
    { name: 'Terminal on studio-laptop' },
  ]);
});
