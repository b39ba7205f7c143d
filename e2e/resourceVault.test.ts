/*
 * Follows a shared login through its whole life in the resource viewer: unlocked with the vault
 * password, shown, copied, joined by a second one, and withdrawn. It is one long test because each
 * step builds on the one before, above all on the vault being unlocked. The page is driven like a
 * user would, while the sandbox's records and received requests show what reached the server.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { who } from '#sandbox/demoIds.ts';
import { findBarriers } from '#testing/findBarriers.ts';
import { openWorld, signIn, type World } from '#testing/world.ts';

let world: World;
// `void` keeps the hook from returning the world, as Vitest gives a meaning to what such a hook
// returns.
beforeAll(async () => void (world = await openWorld()));
afterAll(() => world.close());

test('in the viewer a login is read, copied and added, until its reader is taken out of the project', async () => {
  const { records, steering } = world.sandbox;
  const page = await world.open('/login');
  // The resources point to made-up hosts. Answering for them here keeps the frames from depending
  // on a network.
  await page.route('https://*.example/**', (route) => route.fulfill({ contentType: 'text/html', body: 'A page' }));
  // Without the permissions, reading the clipboard back below would be denied.
  await world.context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await signIn(page, 2);
  await page.goto('/gallery/resource-viewer');
  await page.getByLabel('Project', { exact: true }).click();
  await page.getByRole('option', { name: /Trail finder/ }).click();
  await page.getByRole('button', { name: 'launch-checklist.md' }).nth(1).click();

  const viewer = page.getByRole('dialog').first();
  const vault = viewer.getByRole('region', { name: 'Secure Vault' });
  await vault.getByText('vault items — Unlock Vault to view').waitFor();
  await vault.getByRole('button', { name: 'Unlock Vault' }).click();
  await page.getByLabel('Vault Password', { exact: true }).fill('demo-Pass1');
  await page.keyboard.press('Enter');
  await vault.getByText('studio@northlight.example').waitFor();

  await page.keyboard.press('ArrowRight'); // round to the first one
  await viewer.getByRole('heading', { name: 'Staging site' }).waitFor();
  // Another resource's vault opens without asking for the password again.
  await vault.getByText('Editor account').waitFor();
  expect(await findBarriers(page, viewer)).toEqual([]);
  const login = vault.getByRole('article').filter({ hasText: 'Editor account' });
  await login.getByRole('button', { name: 'Show password' }).click();
  await login.getByText('gravel-path-2100').waitFor();
  await login.getByRole('button', { name: 'Copy password' }).click();
  await expect.poll(() => page.evaluate(() => navigator.clipboard.readText())).toBe('gravel-path-2100');

  await vault.getByRole('button', { name: 'Add Login' }).click();
  // Typed without choosing a field, so this also relies on "Add Login" putting the focus into the
  // label.
  await page.keyboard.type('Console');
  await vault.getByPlaceholder('Password').fill('Heron!Slate-19');
  // Moving on with an unsaved login raises a question, and the answer must leave the typed values
  // in place for the save that follows.
  await viewer.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('button', { name: 'Keep editing' }).click();
  await vault.getByRole('button', { name: 'Save' }).click();
  await page.getByText('Shared login saved').waitFor();
  await vault.getByText('3 items').waitFor();
  const labels = records.resourceVaults.map(({ vault_logins }) => vault_logins.map(({ label }) => label));
  expect(labels).toContainEqual(['Editor account', 'Console']);
  // The password must not leave the browser as it was typed.
  expect(JSON.stringify(steering.received('PUT vault/resources/<id>/vault'))).not.toContain('Heron');

  // Taken away on the server alone; the page isn't told and has to find out with its next request.
  records.projectUsers = records.projectUsers.filter(({ company_user_id }) => company_user_id !== who.priya);
  await page.keyboard.press('ArrowRight');
  await vault.getByText('You need access to view them').waitFor();
  // This resource had been open with its logins readable. Going back to it must not bring them up
  // from what the page still remembers.
  await page.keyboard.press('ArrowLeft');
  await viewer.getByRole('heading', { name: 'Staging site' }).waitFor();
  await vault.getByText('You need access to view them').waitFor();
  // Covers the whole document, including parts that are not visible.
  expect(await page.content()).not.toMatch(/gravel-path|Heron/);
});
