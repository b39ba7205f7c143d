/*
 * Runs `openStoredKeys` on fixed vectors: once where it must succeed despite a damaged device key,
 * then on inputs that it must refuse, each with its own message.
 */
import { expect, test, vi } from 'vitest';
import vectors from '../lib/vault/vectors.json';
import { openStoredKeys } from './openStoredKeys.ts';
import { INVALID_PASSWORD, VaultError } from './VaultError.ts';

const { password, salt, publicKey, privateKey, sealedPrivateKey: encryptedPrivateKey, vaultKey } = vectors;
const stored = { publicKey, encryptedPrivateKey, salt };

test('the master password opens the keys, also when that of the device is damaged', async () => {
  const keys = await openStoredKeys({ ...stored, devicePrivateKey: 'AAAA' }, password);
  expect(keys).toEqual({ publicKey, privateKey, devicePrivateKey: undefined });
});

// The cut leaves 92 base64 characters, which are 69 bytes instead of 72, so the length check
// refuses before the password is tried.
test.each([
  ['a wrong password', stored, 'wrong', INVALID_PASSWORD],
  ['a key that was cut off', { ...stored, encryptedPrivateKey: encryptedPrivateKey.slice(0, 92) }, password, 'damaged'],
  ['a key that is no base64', { ...stored, encryptedPrivateKey: '<html>' }, password, 'damaged'],
  ["somebody else's public key", { ...stored, publicKey: vaultKey }, password, 'is not yours'],
])('%s is told as such', async (_, keys, typed, text) => {
  vi.spyOn(console, 'error').mockReturnValue();
  // Turns the rejection into a value. Had the keys opened, they would arrive here and fail the
  // `VaultError` check.
  const refusal = await openStoredKeys(keys, typed).catch((error: unknown) => error);
  expect(refusal).toBeInstanceOf(VaultError);
  expect((refusal as Error).message).toContain(text);
});
