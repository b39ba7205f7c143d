/*
 * Checks that the demo vault can really be opened from the master password down, and that its
 * access rows tell the intended story. Each check starts from a user's private key, unwraps a
 * project key with it and decrypts entries or compares keys.
 */
import { expect, test } from 'vitest';
import { decrypt, decryptPrivateKey, deriveKey, unwrapVaultKey } from '#core/lib/vault/vaultCrypto.ts';
import type { VaultLogin } from '#core/records/vault.ts';
import { daysFrom } from '../../daysFrom.ts';
import { projectId } from '../../demoIds.ts';
import { demoProjects } from '../projects/demoProjects.ts';
import { demoVault } from './demoVault.ts';

/**
 * A fixed moment keeps the dates in the demo records the same on every run.
 */
const days = daysFrom(new Date('2026-03-14T09:30:00Z'));
const vault = demoVault(days);
const privateKey = (user_id: number) => {
  const { encrypted_private_key, salt } = vault.vaultUsers.find((user) => user.user_id === user_id)!;
  return decryptPrivateKey(encrypted_private_key, 'demo-Pass1', salt);
};
/**
 * Gives undefined when the user holds no key for the project, which the second test relies on.
 */
const wrappedKey = (user_id: number, project: number) =>
  vault.vaultKeys.find((key) => key.user_id === user_id && key.project_id === projectId(project))?.encrypted_vault_key;

test('the master password opens the shared login, the personal one and the one of a link', async () => {
  const mine = await privateKey(1);
  const projectKey = unwrapVaultKey(wrappedKey(1, 1), mine);
  const [shared] = vault.vaultItems;
  expect(decrypt(shared!.encrypted_blob, projectKey, shared!.blob_iv)).toMatchObject<Partial<VaultLogin>>({
    name: 'Map tiles, admin',
    password: 'Cairn-Heron-47-Slate',
  });

  // Personal items are sealed with a key derived from the user's own key pair, not with the
  // project key.
  const personalKey = await deriveKey(mine, vault.vaultUsers[0]!.public_key);
  const [personal] = vault.personalVaultItems;
  expect(decrypt(personal!.encrypted_blob, personalKey, personal!.blob_iv)).toMatchObject({ username: 'mara.l' });

  const { resource_id, resource_type, vault_logins } = vault.resourceVaults[0]!;
  // The vault names its resource only by id and type, so this makes sure that the demo projects
  // really have that link.
  expect(demoProjects(days).projectResources).toContainEqual(
    expect.objectContaining({ id: resource_id, resource_type, type: 'link' }),
  );
  const [login] = vault_logins;
  expect(decrypt(String(login!.encrypted_password), projectKey, String(login!.password_iv))).toBe('gravel-path-2100');
});

test('project 1 is open, 2 asked for, 3 without a vault, and user 4 has none', async () => {
  // The names are taken by position, so users 1 and 2 must stay first in the list.
  const [mara, priya] = await Promise.all(vault.vaultUsers.map((user) => privateKey(user.user_id)));
  // Each user's wrapped copy is made for another public key, so only the unwrapped keys can be
  // compared.
  expect(unwrapVaultKey(wrappedKey(2, 1), priya!)).toBe(unwrapVaultKey(wrappedKey(1, 1), mara!));
  expect(wrappedKey(1, 2)).toBeUndefined();
  expect(wrappedKey(2, 2)).toBeDefined();
  expect(vault.vaultRequests).toContainEqual(
    expect.objectContaining({ project_id: projectId(2), user_id: 1, status: 'pending' }),
  );
  expect(vault.vaultKeys.some((key) => key.project_id === projectId(3))).toBe(false);
  expect(vault.vaultUsers.map((user) => user.user_id)).toEqual([1, 2, 3, 9]);
});
