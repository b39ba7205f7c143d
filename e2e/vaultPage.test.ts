import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { encrypt, generateVaultKey, wrapVaultKeyForPublicKey } from '#core/lib/vault/vaultCrypto.ts';
import { readMemory } from '#testing/readMemory.ts';
import { chooseLogout, openVault, openWorld, PASSWORD, type World } from '#testing/world.ts';

let world: World;
let page: Page;
beforeEach(async () => {
  world = await openWorld();
  page = await world.open('/login');
});
afterEach(() => world.close());

test('whoever is granted access opens the same logins; a lock keeps a half-typed one for its owner alone', async () => {
  const hosting = page.getByRole('button', { name: 'Hosting', exact: true });
  await openVault(page);
  await hosting.waitFor();
  await page.getByRole('group', { name: 'Request from June Ramos' }).getByRole('button', { name: 'Grant' }).click();
  await page.getByText('Access granted to June Ramos').waitFor();
  const name = page.getByPlaceholder('Name / label');
  const password = page.getByPlaceholder('Password', { exact: true });
  await name.fill('Half a login');
  await password.fill('Heron!Half-19');
  const lock = async () => {
    await page.getByRole('button', { name: 'Lock Vault', exact: true }).click();
    await page.getByRole('heading', { name: 'Vault Locked' }).waitFor();
  };
  await lock();
  await expect.poll(() => page.evaluate(() => document.activeElement?.textContent)).toBe('Vault');
  const memory = await readMemory(page);
  expect(['Vault Locked', 'Half a login', 'Heron!Half-19'].map((text) => memory.includes(text))).toEqual([
    true,
    false,
    false,
  ]);
  await page.getByRole('button', { name: 'Unlock Vault' }).click();
  await page.getByLabel('Vault Password').fill(PASSWORD);
  await page.keyboard.press('Enter');
  await page.getByText('What you typed is back.').waitFor();
  await name.waitFor();
  expect([await name.inputValue(), await password.inputValue()]).toEqual(['Half a login', 'Heron!Half-19']);

  await lock();
  await chooseLogout(page);
  await page.getByRole('alertdialog', { name: 'Leave before all' }).getByRole('button', { name: 'Sign out' }).click();
  await page.waitForURL('**/login');
  await openVault(page, 9);
  await hosting.click();
  await page.getByRole('button', { name: 'Show password' }).first().click();
  await page.getByText('Otter.Larch.9.Quay').waitFor();
  expect(await name.inputValue()).toBe('');
  expect(world.complaints).toEqual([]);
});

test('of 1,200 logins, found or not, only those in view are drawn', async () => {
  const { records, steering } = world.sandbox;
  steering.delay('GET vault/access-requests/all', 500); // until then the list is there, but hidden
  const { public_key } = records.vaultUsers.find(({ user_id }) => user_id === 1)!;
  const [place] = records.resourceVaults;
  const key = generateVaultKey();
  records.vaultKeys = [
    { project_id: place!.project_id, user_id: 1, encrypted_vault_key: wrapVaultKeyForPublicKey(key, public_key) },
  ];
  records.personalEntries = [];
  records.resourceVaults = [
    {
      ...place!,
      vault_logins: Array.from({ length: 1200 }, (_, at) => {
        const [username, password] = [encrypt(`user${at}`, key), encrypt(`secret ${at}`, key)];
        return {
          label: `Login ${at}`,
          encrypted_username: username.encrypted,
          username_iv: username.iv,
          encrypted_password: password.encrypted,
          password_iv: password.iv,
        };
      }),
    },
  ];

  await openVault(page);
  const rows = page.getByRole('list', { name: 'Vault items' }).getByRole('listitem');
  const login = (at: number) => page.getByRole('button', { name: `Login ${at}`, exact: true });
  await login(0).waitFor();
  expect(await rows.count()).toBeLessThan(40);

  await page.getByPlaceholder('Search vault items...').pressSequentially('login 9');
  await login(9).waitFor();
  await page.getByRole('button', { name: 'Trail finder (111)' }).waitFor();
  expect(await rows.count()).toBeLessThan(40);
  await rows.first().hover();
  await expect
    .poll(async () => {
      await page.mouse.wheel(0, 100_000);
      return login(999).isVisible();
    })
    .toBe(true);
  await login(999).click();
  await rows.getByRole('button', { name: 'Show password' }).click();
  await page.getByText('secret 999').waitFor();
  expect(await rows.count()).toBeLessThan(40);
  expect(world.complaints).toEqual([]);
});
