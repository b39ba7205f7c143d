/*
 * Lets a session end in the middle of unsaved changes and checks that they are back after signing
 * in again, yet reach the records only when somebody saves them anew. endSession() does the common
 * part: it holds the page's requests, starts a save, makes the tokens useless, lets the requests
 * go and signs in once more. Each test opens its own world, since the hook closes it afterwards,
 * and compares the fields of the page with the sandbox's records or the requests it received.
 */
import type { Page } from 'playwright-core';
import { afterEach, expect, test } from 'vitest';
import type { StatusRow } from '#core/records/task.ts';
import { signIn as askAs } from '#sandbox/signIn.ts';
import { fillSignIn, openWorld, type World } from '#testing/world.ts';

let world: World;
afterEach(() => world.close());

/** The server ends the session, which the page hears once it saves something: what it asks by itself waits until then. */
async function endSession(page: Page, save: () => Promise<void>, user: number): Promise<void> {
  const { steering } = world.sandbox;
  // The executor of a promise runs at once, so release is the real resolver before anyone calls
  // it. The empty function satisfies the compiler.
  let release = () => {};
  const held = new Promise<void>((resolve) => (release = resolve));
  // Requests wait here until release() and then go on unchanged. Without this a request of the
  // page's own could meet the expired token before the save does.
  await page.route('**/api/**', (route) => held.then(() => route.fallback()));
  await save();
  steering.expireAccessTokens();
  // An expired token alone would be renewed quietly. The refused refresh is what ends the session,
  // so both must be in place before release().
  steering.fail('POST auth/refresh', 401);
  release();
  await page.getByText('Your session has ended.').waitFor();
  // Handlers may still be busy with requests of the page that is being left; their errors are
  // ignored.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  steering.recover('POST auth/refresh');
  await fillSignIn(page, user);
}

/**
 * The name must match exactly, or 'Save' would also find 'Save Preferences'.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const back = (page: Page) => page.getByText('What you typed is back.');
const isOn = (page: Page, name: string) => page.getByRole('switch', { name }).getAttribute('aria-checked');

test('whose session ends while they change their profile goes on with it, and saves nothing by that', async () => {
  world = await openWorld();
  const page = await world.signIn(1, '/profile');
  // Reads the records anew at each call, so the same function serves before and after a save.
  const stored = () => {
    const { name, color, feed_review_cycle_business_days: days } = world.sandbox.records.companyUsers[0]!;
    return [name, color, days];
  };
  const [name, color, days] = stored();
  await page.getByRole('radio', { name: '#4CAF50' }).check();
  await page.getByLabel('Business days').fill('20');
  await page.getByLabel('Full Name').fill('Mara Lindqvist');
  await endSession(page, () => press(page, 'Save Global Profile'), 1);
  // One notice each for two separately saved parts of the profile. That is why saving the global
  // profile further down changes the name and leaves colour and days as they were.
  await expect.poll(() => back(page).count()).toBe(2);
  const typed = () => ['Full Name', 'Custom:', 'Business days'].map((label) => page.getByLabel(label).inputValue());
  await expect.poll(() => Promise.all(typed())).toEqual(['Mara Lindqvist', '#4CAF50', '20']);
  expect(stored()).toEqual([name, color, days]);
  await press(page, 'Save Global Profile');
  await page.getByText('Global profile updated successfully!').waitFor();
  expect(stored()).toEqual(['Mara Lindqvist', color, days]);
});

test('switches and delays of notifications are back after an ended session', async () => {
  world = await openWorld();
  const { steering } = world.sandbox;
  const page = await world.signIn(4, '/settings?tab=notifications');
  const former = await isOn(page, 'Task closed: Push');
  await page.getByRole('switch', { name: 'Task closed: Push' }).click();
  await page.getByLabel('Regular tasks').fill('45');
  // No button is pressed in this round: leaving the delay field is the step handed to
  // endSession().
  const leave = () => page.keyboard.press('Tab');
  await endSession(page, leave, 4);
  await expect.poll(() => back(page).count()).toBe(2);
  expect(await isOn(page, 'Task closed: Push')).not.toBe(former);
  expect(await page.getByLabel('Regular tasks').inputValue()).toBe('45');
  // The switch is back although its change was never sent, so it cannot have come from the server.
  expect(steering.received('PUT user/notification-preferences')).toEqual([]);

  await endSession(page, () => press(page, 'Save Preferences'), 4);
  // One or two notices may be there at this moment, and waiting on more than one match would
  // throw.
  await back(page).first().waitFor();
  await press(page, 'Save Preferences');
  await page.getByText('Notification preferences saved').waitFor();
  await press(page, 'Save');
  await page.getByText('Email delay updated').waitFor();
  // Each of the two saves clears its own notice, so both have to be done before the count reaches
  // zero.
  await expect.poll(() => back(page).count()).toBe(0);
  expect(await isOn(page, 'Task closed: Push')).not.toBe(former);
});

test('a price that was typed when the session ended is saved only by who looks at it again', async () => {
  world = await openWorld();
  const { records } = world.sandbox;
  const factor = () => records.companies[0]!.settings.ai_time_multiplier;
  const page = await world.signIn(1, '/settings?tab=company');
  const field = page.getByRole('spinbutton', { name: 'Multiplier' });
  await field.fill('0.5');
  await endSession(page, () => page.keyboard.press('Tab'), 1);
  await back(page).waitFor();
  expect(await page.getByText('Unauthenticated.').count()).toBe(0); // nothing is sent again without a session
  expect(await field.inputValue()).toBe('0.5');
  // Passing through the restored field without changing it must not save it, nor may going to
  // another page and back lose it.
  await field.focus();
  await page.keyboard.press('Tab');
  await page.getByRole('link', { name: 'Projects', exact: true }).click();
  await page.waitForURL('**/projects*');
  await page.goBack();
  await back(page).waitFor();
  // The multiplier is still unset in the records; 0.5 arrives there through the button alone.
  expect(factor()).toBeUndefined();
  await page.getByRole('region', { name: 'AI-assisted time billing' }).getByRole('button', { name: 'Save' }).click();
  await page.getByText('AI-assisted time now bills at 0.5x').waitFor();
  expect(factor()).toBe(0.5);
  await back(page).waitFor({ state: 'detached' });
});

test('a workflow that was being changed is back, beside another one that a colleague has saved since', async () => {
  world = await openWorld();
  const page = await world.signIn(3, '/admin');
  const open = () => page.getByText('Status Setting').first().click();
  await open();
  await press(page, 'Delete: In Progress');
  await endSession(page, () => press(page, 'Save Changes'), 3);
  // Signing in leads back to the page but not into the setting, which has to be opened again
  // before its notice shows.
  await open();
  await back(page).waitFor();
  await page.getByText('Removed when you save:').waitFor();

  const colleague = await askAs(world.sandbox, 1);
  const { statuses } = await colleague<{ readonly statuses: readonly StatusRow[] }>('GET status-list');
  await colleague(
    'PUT status-list/update/all',
    statuses.map((row) => (row.title === 'TODO' ? { ...row, title: 'Open' } : row)),
  );
  // Once there is a listener, Playwright leaves the answer to it, and an unanswered dialog would
  // hold up the reload.
  page.on('dialog', (question) => void question.accept());
  await page.reload();
  await open();
  // The saved list is shown first, with In Progress in it. Taking one's own version then removes
  // that status but keeps the colleague's new name Open: the two changes are merged.
  await page.getByRole('button', { name: 'Edit: In Progress' }).waitFor();
  await press(page, 'Use yours: Statuses');
  await page.getByRole('button', { name: 'Edit: In Progress' }).waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'Edit: Open' }).waitFor();
});
