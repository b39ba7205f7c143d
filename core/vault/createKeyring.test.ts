/*
 * Follows one keyring through opening, forgetting, locking and opening with other keys, using real
 * cryptography. The order matters, since each step relies on what the earlier ones left cached.
 */
import { expect, test } from 'vitest';
import { generateKeyPair, generateVaultKey, wrapVaultKeyForPublicKey } from '../lib/vault/vaultCrypto.ts';
import { createKeyring } from './createKeyring.ts';

test('a locked vault gives no key, also none that it gave before or was about to give', async () => {
  const own = generateKeyPair();
  const key = generateVaultKey();
  const wrapped = wrapVaultKeyForPublicKey(key, own.publicKey);
  const keyring = createKeyring();
  keyring.open(own);
  expect(await keyring.getProjectVaultKey('7', wrapped)).toBe(key);
  expect(keyring.getFirstClassVaultKey('7', wrapped)).toBe(key);
  // Without a wrapped key this can come from the cache alone.
  expect(keyring.getFirstClassVaultKey('7', null)).toBe(key);
  keyring.forgetProjectKey('7');
  expect(() => keyring.getFirstClassVaultKey('7', null)).toThrow('needs re-wrap');
  // Not awaited yet, so that the lock falls in between.
  const personalKey = keyring.getPersonalKey();

  keyring.drop();
  keyring.cacheFirstClassVaultKey('7', key); // what was under way still ends
  await expect(personalKey).rejects.toThrow('Vault is locked');
  await expect(keyring.getProjectVaultKey('7', wrapped)).rejects.toThrow('Vault is locked');
  // Opening again shows that the key offered during the lock was not kept.
  keyring.open(generateKeyPair());
  expect(() => keyring.getFirstClassVaultKey('7', null)).toThrow('needs re-wrap');
});
