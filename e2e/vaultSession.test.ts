import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { openWorld, PASSWORD, signIn, signOut, type World } from '#testing/world.ts';

let world: World;
let page: Page;
beforeEach(async () => {
  world = await openWorld();
  page = await world.open('/login');
  await signIn(page);
  await page.goto('/vault');
});
afterEach(() => world.close());

const dialog = (tab: Page) => tab.getByRole('dialog', { name: 'Unlock Vault' });

async function enterPassword(tab: Page, isTrusting = false) {
  await tab.getByRole('button', { name: 'Unlock Vault' }).click();
  await dialog(tab).getByLabel('Vault Password').fill(PASSWORD);
  if (isTrusting) await dialog(tab).getByLabel('Trust this device').check();
  await tab.keyboard.press('Enter');
}
const isOpen = (tab: Page) => tab.getByRole('button', { name: 'Lock Vault' }).waitFor();
const isLocked = (tab: Page) => tab.getByRole('heading', { name: 'Vault Locked' }).waitFor();
const secret = (tab: Page) => tab.getByText('Map tiles, admin');
const kept = (tab: Page) =>
  tab.evaluate(() => Object.entries(localStorage).filter(([key]) => key.startsWith('vault_')).join());

test('a trusted device opens the vault again after a reload, until one tab locks it for all', async () => {
  await enterPassword(page, true);
  await isOpen(page);
  await page.reload();
  await secret(page).waitFor();
  const other = await world.open('/vault');
  await secret(other).waitFor();

  await other.getByRole('button', { name: 'Lock Vault' }).click();
  await isLocked(page);
  expect(await secret(page).count()).toBe(0);
  await page.reload();
  await isLocked(page);
  expect(world.complaints).toEqual([]);
});

test('a sign-out ends an unlock under way in another tab, and the next person opens their own vault', async () => {
  const other = await world.open('/vault');
  await enterPassword(other, true);
  await secret(other).waitFor();
  await other.getByRole('button', { name: 'Lock Vault' }).click();
  await isLocked(page);

  await page.evaluate(() => {
    const derive = crypto.subtle.deriveBits.bind(crypto.subtle);
    crypto.subtle.deriveBits = async (...sent) => {
      await new Promise((resolve) => window.addEventListener('go on', resolve, { once: true }));
      return derive(...sent);
    };
  });
  await enterPassword(page, true);
  await signOut(other);
  await page.waitForURL('**/login**');
  await page.evaluate(() => window.dispatchEvent(new Event('go on')));
  await signIn(other, 2);
  await other.goto('/vault');
  await enterPassword(other, true);
  await secret(other).waitFor();
  expect(await other.getByText('hut forum').count()).toBe(0);
  await page.goto('/vault');
  await secret(page).waitFor();
  expect(await kept(page)).toContain('"user_id":2');
  expect(await kept(page)).not.toContain('"user_id":1,');
});

test('the first click after 15 idle minutes locks the vault before it does anything else', async () => {
  await page.clock.install();
  await page.reload();
  await enterPassword(page);
  await secret(page).waitFor();
  const passIdle = (minutes: number) =>
    page.evaluate((ms) => ms, minutes).then(async () => {
      const now = await page.evaluate(() => Date.now());
      await page.clock.setSystemTime(now + minutes * 60_000); // as in sleep: no timer runs
    });
  await passIdle(14);
  await page.getByRole('textbox', { name: 'Search' }).click();
  await passIdle(14);
  await page.getByRole('textbox', { name: 'Search' }).click();
  await isOpen(page);
  await passIdle(16);
  await page.getByRole('button', { name: 'Copy password' }).first().click({ noWaitAfter: true });
  await page.getByRole('alertdialog', { name: 'Vault locked due to inactivity' }).waitFor();
  expect(await secret(page).count()).toBe(0);
});

test.each<[what: string, break_: () => unknown, text: string]>([
  ['no answer', () => world.sandbox.steering.fail('POST vault/auth/encrypted-key', 502, {}, 9), 'x'],
])('%s is told as such, and the vault stays locked', async () => {});
