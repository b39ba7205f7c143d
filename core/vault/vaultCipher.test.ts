/*
 * Seals logins with real keys and opens them again. One test follows the full round trip and what
 * lies beside the sealed fields, the other what remains when a field was sealed under another key
 * or lost its nonce.
 */
import { expect, test, vi } from 'vitest';
import { vaultCipher } from './vaultCipher.ts';

const { encryptVaultItem, decryptVaultItem, generateVaultKey } = vaultCipher;
const plain = { id: 7, item_type: 'login', created_at: 'then', updated_at: 'now', is_favorite: true };
const secrets = { name: 'Map tiles', username: 'mara', password: 'Cairn-Heron-47-S', url: 'https://maps.example/x' };

test('a login is sealed field by field, with its strength and domain beside it', () => {
  const key = generateVaultKey();
  // The empty notes and the null secret get no pair, so the expected fields come from `secrets`
  // alone.
  const sealed = encryptVaultItem({ ...secrets, notes: '', totp_secret: null }, key);
  expect(sealed).toEqual({
    ...Object.fromEntries(
      Object.keys(secrets).flatMap((field) => [
        [`encrypted_${field}`, expect.any(String)],
        [`${field}_iv`, expect.any(String)],
      ]),
    ),
    password_strength: 90,
    domain: 'maps.example',
  });
  expect(JSON.stringify(sealed)).not.toMatch(/mara|Heron/);
  expect(decryptVaultItem({ ...plain, ...sealed }, key)).toEqual({ ...plain, ...secrets });
  // Without a scheme no host is found, and the domain is null.
  expect(encryptVaultItem({ url: 'maps.example' }, key).domain).toBeNull();
});

test('a field that does not open marks the login, and those before it stay', () => {
  vi.spyOn(console, 'debug').mockReturnValue();
  const [key, other] = [generateVaultKey(), generateVaultKey()];
  // The last spread replaces the username's pair by one under the other key. Username is second in
  // order, so only the name opens before it.
  const sealed = { ...plain, ...encryptVaultItem(secrets, key), ...encryptVaultItem({ username: 'x' }, other) };
  expect(decryptVaultItem(sealed, key)).toEqual({ ...plain, name: 'Map tiles', decryptionError: true });
  const withoutNonce = { ...encryptVaultItem({ name: 'x' }, key), name_iv: null };
  expect(decryptVaultItem(withoutNonce, key).name).toBeNull();
});
