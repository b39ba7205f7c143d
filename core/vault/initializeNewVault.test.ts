/*
 * Checks that the key sent for a new project can be unwrapped with its owner's private key, with
 * both the server and the stored public key mocked.
 */
import { expect, test, vi } from 'vitest';
import { generateKeyPair, unwrapVaultKey } from '../lib/vault/vaultCrypto.ts';
import { initializeVault } from '../services/vault.ts';
import { initializeNewVault } from './initializeNewVault.ts';
import { ownPublicKey } from './ownPublicKey.ts';

vi.mock('../services/vault.ts', () => ({
  getProjectVaults: async () => ({ success: true, data: [] }),
  initializeVault: vi.fn(async () => ({ success: true })),
}));
// Has no value until the test sets one, since the key pair is made there.
vi.mock('./ownPublicKey.ts', () => ({ ownPublicKey: vi.fn() }));

test('a new project gets a key that its owner can open, also while their own vault is still being looked for', async () => {
  const { publicKey, privateKey } = generateKeyPair();
  vi.mocked(ownPublicKey).mockReturnValue(publicKey);
  expect(await initializeNewVault('p1')).toEqual({ success: true });
  const [vaultId, key] = vi.mocked(initializeVault).mock.calls[0]!;
  // The mocked list is empty, so the project's id stands in for the vault's. 32 bytes take 44
  // characters in base64.
  expect([vaultId, unwrapVaultKey(key, privateKey).length]).toEqual(['p1', 44]);
});
