import { afterEach, expect, test } from 'vitest';
import { encrypt, generateVaultKey, wrapVaultKeyForPublicKey } from '#core/lib/vault/vaultCrypto.ts';
import { openWorld, PASSWORD, signIn, type World } from '#testing/world.ts';

let world: World;
afterEach(() => world.close());

test('of 1,000 logins, found or not, only those in view are drawn', async () => {
  world = await openWorld();
  const { records } = world.sandbox;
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
      vault_logins: Array.from({ length: 1000 }, (_, at) => {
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

  const page = await world.open('/login');
  await signIn(page);
  await page.goto('/vault?from=setup');
  await page.getByLabel('Vault Password').fill(PASSWORD);
  await page.keyboard.press('Enter');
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
  await page.getByRole('button', { name: 'Show password' }).click();
  await page.getByText('secret 999').waitFor();
  expect(await rows.count()).toBeLessThan(40);
  expect(world.complaints).toEqual([]);
});
