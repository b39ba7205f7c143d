import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { signIn as ask } from '#sandbox/signIn.ts';
import { openWorld, PASSWORD, sendForm, signIn, signInForm, signOut, type World } from '#testing/world.ts';

let world: World;
beforeEach(async () => void (world = await openWorld()));
afterEach(() => world.close());

const session = (page: Page) =>
  page.evaluate(() => JSON.parse(localStorage.getItem('userData') ?? '{}') as Readonly<Record<string, unknown>>);

test('people register, sign out, choose a new password through a mail, and sign in with it', async () => {
  const page = await world.open('/register?ref=FRIEND5');
  await sendForm(page, { Name: 'Ann Lee', Company: 'Lee & Co', Email: 'ann@lee.example', Password: 'first-1' });
  await page.getByText('Please confirm your password.').waitFor();
  await page.keyboard.type('first-1'); // the field at fault has the focus
  await page.keyboard.press('Enter');
  await page.getByText('Successfully Registered!').waitFor();
  expect(world.sandbox.steering.received('POST register')).toMatchObject([{ sent: { referred_by_code: 'FRIEND5' } }]);
  await page.getByRole('dialog', { name: 'Welcome' }).getByRole('button', { name: 'Close' }).click();
  await page.waitForURL('**/setup');
  await signOut(page);

  await page.goto('/share/task/42');
  await page.getByLabel('Email').fill('ann@lee.example');
  await page.getByRole('link', { name: 'Forgot Password ?' }).click();
  await page.getByRole('button', { name: 'Send Password Reset Link' }).click(); // the address came along
  await page.getByText('a mail with a link is on its way').waitFor();
  await page.goto('/mails');
  await page.getByRole('link').first().click();
  await sendForm(page, {
    'Email address:': 'ann@lee.example',
    'Password:': 'second-2',
    'Confirm Password:': 'second-2',
  });
  await page.waitForURL('**/login?redirect=%2Fshare%2Ftask%2F42');

  await sendForm(page, { Email: 'ann@lee.example', Password: 'first-1' });
  await page.locator('form').getByText('These sign-in details are not right.').waitFor();
  await page.keyboard.type('second-2'); // over the wrong one
  await page.keyboard.press('Enter');
  await page.getByText('Login success!').waitFor();
  expect(await session(page)).toMatchObject({ name: 'Ann Lee' });
});

test('an account that was opened elsewhere gets its company, also after the page was loaded again', async () => {
  const nobody = await ask(world.sandbox);
  const password = { password: 'first-1', confirm_password: 'first-1' };
  const account = await nobody('POST register', {
    name: 'Ann Lee',
    email: 'ann@lee.example',
    company: 'x',
    ...password,
  });
  const { records } = world.sandbox;
  records.companyUsers = records.companyUsers.filter(({ user_id }) => user_id !== account.user_id);

  const page = await world.open(`/register-company-name?name=Ann+Lee&auth_token=${String(account.access_token)}`);
  await page.getByText('Hi, Ann! Just one more step').waitFor();
  await page.waitForURL((url) => url.search === '?name=Ann+Lee');
  await page.reload();
  await page.getByRole('alertdialog', { name: 'Sign in as Ann Lee?' }).getByRole('button', { name: 'Sign in' }).click();
  await page.reload();
  world.sandbox.steering.fail('POST register-company-name', 502, '<h1>Bad gateway</h1>');
  await sendForm(page, { Company: 'Lee & Co' });
  await page.getByText('The server does not answer.').waitFor();
  await page.locator('form [aria-busy=false]').waitFor();
  await page.keyboard.press('Enter');
  await page.getByText('Register successfully!').waitFor();
  expect(await session(page)).toMatchObject({ name: 'Ann Lee', role: 'admin' });
});

test('Google signs people in at once where they asked for it, and nobody else without a question', async () => {
  const page = await world.open('/settings?from=mail');
  await page.getByRole('button', { name: 'Continue with Google' }).click();
  await page.getByText('Google Login Successful!').waitFor();
  await page.waitForURL('**/settings?from=mail');
  expect(page.url()).not.toContain('token');
  expect(await session(page)).toMatchObject({ user_id: 1, companyUser: { user_role: 'admin' } });

  // A link that somebody else has sent: for the same person, with nobody signed in, and over another person.
  const question = page.getByRole('alertdialog', { name: 'Sign in as user1@demo.test?' });
  const refuse = async (userId: number | undefined) => {
    await page.goto('/api/google_oauth');
    await question.getByRole('button', { name: 'Cancel' }).click();
    await page.waitForURL((url) => url.pathname !== '/google-auth-success');
    expect((await session(page)).user_id).toBe(userId);
  };
  await refuse(1);
  await signOut(page);
  await refuse(undefined);
  await signIn(page, 4);
  await refuse(4);

  await page.goto('/api/google_oauth');
  await question.getByRole('button', { name: 'Sign in' }).click();
  await page.waitForURL((url) => url.pathname !== '/google-auth-success');
  expect(await session(page)).toMatchObject({ user_id: 1 });
  expect(world.complaints).toEqual([]);
});

test('a link to the account of somebody else cannot pass for that of the person', async () => {
  const nobody = await ask(world.sandbox);
  const password = { password: 'first-1', confirm_password: 'first-1' };
  const stranger = await nobody('POST register', { name: 'Eve', email: 'eve@x.example', company: 'x', ...password });
  const query = new URLSearchParams({
    status: 'active',
    user_id: '1',
    email: 'user1@demo.test',
    'companyUser[id]': '1001',
    access_token: String(stranger.access_token),
  });
  const page = await world.open(`/google-auth-success?${query}`);
  await page.locator('section').getByText('Google did not sign you in.').waitFor();
  expect(await session(page)).toEqual({});
});

test('a link from the page on which somebody ended instead of Google signs nobody in unasked', async () => {
  const { url } = world.sandbox;
  const { headers } = await fetch(`${url}/api/google_oauth`, { redirect: 'manual' });
  const body = `<a href="${headers.get('location')!.replaceAll('&', '&amp;')}" target="_blank" rel="opener">Read more</a>`;
  await world.context.route('**/api/google_oauth', (route) => route.fulfill({ contentType: 'text/html', body }));
  const page = await world.open('/login');
  await page.getByRole('button', { name: 'Continue with Google' }).click();
  const opened = page.waitForEvent('popup');
  await page.getByRole('link', { name: 'Read more' }).click();
  await (await opened).getByRole('alertdialog', { name: 'Sign in as user1@demo.test?' }).waitFor();
});

test.each([
  ['status=inactive', 'Your account is not active. Please ask the owner of your company.'],
  [
    'message=Call+555-0100+to+unlock+your+account',
    'Google did not sign you in. Try again, or sign in with your password.',
  ],
])('a refusal by Google, "%s", is told in our words', async (query, reason) => {
  const page = await world.open(`/google-auth-success?${query}`);
  await page.locator('section').getByText(reason).waitFor();
  expect(await page.getByText('555').count()).toBe(0);
});

test('a link that ends nothing, or no more, leads on', async () => {
  const page = await world.open('/login');
  const dead = [
    '/register-company-name',
    '/claim/old',
    '/accept-invite',
    '/clients/invoices/old',
    '/google-auth-success',
  ];
  for (const path of dead) {
    await page.goto(path);
    await page.getByRole('link').first().click();
    await page.waitForURL((url) => ['/login', '/register'].includes(url.pathname));
  }
});

test('whoever has their browser refuse all cookies hears why they are not signed in', async () => {
  await world.context.addInitScript(() => {
    for (const name of ['localStorage', 'sessionStorage']) {
      const get = () => {
        throw new DOMException('Access is denied for this document.', 'SecurityError');
      };
      Object.defineProperty(window, name, { get });
    }
  });
  const page = await world.open('/register');
  await page.getByRole('link', { name: 'Sign In' }).click();
  await signInForm(page).waitFor(); // the page before has fields of the same names
  await sendForm(page, { Email: 'user1@demo.test', Password: PASSWORD });
  await page.getByText('Allow cookies and site data for it, then sign in.').waitFor();
});

test('the sign-in page waits for no code of the editor', async () => {
  const page = await world.open('/login');
  const loadsEditor = async () => {
    await page.waitForLoadState('networkidle');
    return page.evaluate(async () => {
      const scripts = performance.getEntriesByType('resource').filter(({ name }) => name.endsWith('.js'));
      const texts = await Promise.all(scripts.map(async ({ name }) => (await fetch(name)).text()));
      return texts.some((text) => text.includes('ProseMirror'));
    });
  };
  expect(await loadsEditor()).toBe(false);
  await page.goto('/gallery/text-editor');
  await page.getByRole('textbox').first().waitFor();
  expect(await loadsEditor()).toBe(true);
});
