/*
 * Tests the security page of the settings, where API keys are made and revoked and Coinbase is
 * connected. Many cases let the server do its work and then lose the answer, to see that the page
 * finds out what happened and doesn't simply repeat the request. Others look for secrets in
 * storage, in the markup and among the complaints. Each test gets a fresh world with the login
 * page open, and signs in itself as the user it needs.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { readStorage } from '#testing/readStorage.ts';
import { openWorld, signIn, type World } from '#testing/world.ts';

let world: World;
let page: Page;
beforeEach(async () => {
  world = await openWorld();
  page = await world.open('/login');
});
afterEach(() => world.close());

/**
 * The exact name keeps "Revoke" or "Connect" from matching longer names that contain it.
 */
const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
const answerWith = (name: string) => page.getByRole('alertdialog').getByRole('button', { name }).click();

test('a key is shown once and kept nowhere; one whose answer got lost is named, to be revoked', async () => {
  const { records, steering } = world.sandbox;
  await signIn(page);
  await page.goto('/settings?tab=security');
  const label = page.getByLabel('New key label');
  const count = records.apiTokens.length;

  // The key will exist on the server, but the page never receives its text.
  steering.loseAnswer('POST user/api-tokens');
  // The blanks at both ends are trimmed, as the alert below shows.
  await label.fill(' Nightly export ');
  await page.keyboard.press('Enter');
  const lost = page.getByRole('alert').filter({ hasText: '"Nightly export" was created' });
  await lost.waitFor();
  // Taken before the second key is made, while the lost one is still the last record.
  const lostKey = records.apiTokens.at(-1)!;
  await press('Create key'); // the label is still there
  const shown = page.getByRole('region', { name: 'New key' });
  const token = await shown.locator('code').innerText();
  // Both keys exist now: the lost one, and the one made with the label that was left in the field.
  expect(records.apiTokens).toHaveLength(count + 2);
  await lost.getByRole('button', { name: 'Revoke' }).click();
  await lost.waitFor({ state: 'detached' });
  expect(records.apiTokens).toHaveLength(count + 1);
  // The count alone could not tell which of the two was revoked.
  expect(records.apiTokens).not.toContainEqual(expect.objectContaining({ id: lostKey.id }));

  // Both ways of leaving would lose a key that can't be shown again, so each must ask first.
  for (const step of ['Dismiss', 'Integrations']) {
    await press(step);
    await answerWith('Back to the key');
  }
  expect(await readStorage(page)).not.toContain(token);
  await world.context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await press('Copy');
  await shown.getByText('Copied').waitFor();
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(token);
  // After the copy, the same step goes through without a question.
  await press('Integrations');
  const config = await page.getByRole('region', { name: 'MCP config' }).innerText();
  expect(JSON.parse(config)).toMatchObject({
    mcpServers: { tallowmere: { env: { TALLOWMERE_API_URL: world.sandbox.url } } },
  });
  await press('Security');
  await page.getByText('Last used Never').first().waitFor();
  // Coming back to the tab doesn't show the key a second time.
  expect(await shown.count()).toBe(0);
  await page.getByRole('button', { name: 'Revoke: Weekly report' }).press('Enter');
  await answerWith('Revoke');
  // The focus moves on to the next key, so that it isn't lost along with the removed button.
  await page.getByRole('button', { name: 'Revoke: Terminal on the laptop' }).and(page.locator(':focus')).waitFor();
  expect(world.complaints.join()).not.toContain(token);
});

test("who revokes the session's own key is asked, signed out, and can sign in again", async () => {
  await signIn(page);
  await page.goto('/settings?tab=security');
  await page.getByLabel('New key label').fill('This browser');
  await press('Create key');
  await page.locator('code').waitFor();
  // Puts the new key into the stored session in place of its token. After the reload the browser
  // works with this very key, and the list marks it as the current one.
  await page.evaluate(() => {
    const session = JSON.parse(localStorage.getItem('userData')!) as object;
    const access_token = document.querySelector('code')!.textContent;
    localStorage.setItem('userData', JSON.stringify({ ...session, access_token }));
  });
  await press('Dismiss');
  await answerWith('Go on without it');
  await page.reload();
  await page.getByText('CURRENT').waitFor();
  await press('Revoke: This browser');
  await page.getByText("you'll be logged out and need to log in again.").waitFor();
  await answerWith('Cancel');
  // Cancelling has left all keys in place.
  expect(world.sandbox.records.apiTokens).toHaveLength(3);
  // The key is gone on the server although the answer is lost, so the page must end the session
  // and not wait for a confirmation.
  world.sandbox.steering.loseAnswer('DELETE user/api-tokens/<id>');
  await press('Revoke: This browser');
  await answerWith('Revoke');
  await page.waitForURL('**/login**');
  expect(world.sandbox.records.apiTokens).toHaveLength(2);
  await signIn(page);
});

test('Coinbase is connected once although the answer got lost, and its key stays nowhere', async () => {
  const { records, steering } = world.sandbox;
  await signIn(page);
  await page.goto('/settings?tab=security');
  await press('Disconnect');
  await answerWith('Disconnect');
  const secret = page.getByLabel('API secret, or private key');
  await page.getByLabel('API key, or key name').fill('a-short-key');
  await press('Connect');
  await page.getByText('Paste your Coinbase key file, or the secret.').waitFor();
  // Finding the field by its focus also proves that the complaint about the missing secret moved
  // the focus there.
  await secret.and(page.locator(':focus')).fill('very-secret');
  await press('Usage');
  await answerWith('Keep editing');
  // What is typed into a field is not part of the markup unless the page writes it there, which
  // this rules out.
  expect((await readStorage(page)) + (await page.content())).not.toContain('very-secret');

  steering.fail('POST coinbase/connect', 422, { message: 'Coinbase does not know this key.' });
  await press('Connect');
  await page.getByText('Coinbase does not know this key.').waitFor();
  // A refusal keeps the secret in the field, so it need not be pasted again.
  expect(await secret.inputValue()).toBe('very-secret');
  steering.loseAnswer('POST coinbase/connect');
  await press('Connect');
  await page.getByText('Coinbase connected.').waitFor();
  await page.getByText('No account chosen yet').waitFor();
  // One request was refused and one lost its answer. A third would mean that the page had sent the
  // key again to find out.
  expect(steering.received('POST coinbase/connect')).toHaveLength(2);
  // The same for the choice of an account: it was made, and the page has to discover that.
  steering.loseAnswer('PUT coinbase/account');
  await press('Use this one: Payouts');
  await page.getByText('Account chosen.').waitFor();
  await page.getByText('In use').waitFor();
  expect(records.coinbase[0]).toMatchObject({ label: null, account_id: 'usdc-payouts' });
  expect(world.complaints.join()).not.toContain('very-secret');

  await page.getByText('balance 2,140.00').waitFor();
  await page.getByRole('button', { name: 'Presentation mode: Off' }).press('Enter'); // toasts lie over it
  await page.getByText('balance •••').first().waitFor();
});

test("a key typed for one company doesn't reach another that was opened in a second window", async () => {
  const { records } = world.sandbox;
  await signIn(page);
  await page.goto('/settings?tab=security');
  await press('Disconnect');
  await answerWith('Disconnect');
  await page.getByLabel('API key, or key name').fill('a-short-key');
  await page.getByLabel('API secret, or private key').fill('very-secret');
  // A copy, because comparing the records with themselves would hide a change made in place.
  const before = structuredClone(records.coinbase);
  // The second window shares the storage of the first, and so its session and the company chosen
  // in it.
  const other = await world.open('/settings');
  await other.getByRole('button', { name: 'Account menu' }).click();
  await other.getByRole('menuitem', { name: 'My Companies' }).click();
  await other.getByRole('menuitemradio', { name: 'Fjord & Fern' }).click();
  await other.getByRole('button', { name: 'Change company' }).click(); // a timer runs
  await page.bringToFront();
  // The first window has noticed the change. With this answer it stays as it is, with the typed
  // key still in its fields.
  await answerWith('Not yet');
  await press('Connect');
  await page.getByText('You changed companies meanwhile.').waitFor();
  // Neither company's connection has changed.
  expect(records.coinbase).toEqual(before);
});

test('a member has keys, but neither the balances nor the download of all data, and asks for none', async () => {
  await signIn(page, 4);
  await page.goto('/settings?tab=security');
  await page.getByText('No API keys yet.').waitFor();
  // The complete list of sections, so one that a member may not see would show up here.
  expect(await page.getByRole('heading', { level: 2 }).allInnerTexts()).toEqual(['API Keys', 'More security settings']);
  // Hiding the sections isn't enough: the page must not even request what the server would refuse
  // to this member.
  expect(world.sandbox.steering.requests.filter(({ status }) => status === 403)).toEqual([]);
  expect(world.complaints).toEqual([]);
});
