import { afterEach, expect, test, vi } from 'vitest';
import { sampleUserData } from '#testing/samples/person.ts';
import { generateKeyPair, unwrapVaultKey } from '../lib/vault/vaultCrypto.ts';
import { initializeVault } from '../services/vault.ts';
import { endSession, startSession } from '../session/session.ts';
import { initializeNewVault } from './initializeNewVault.ts';
import { storedKeys } from './storedKeys.ts';

vi.mock('../services/vault.ts', () => ({
  getProjectVaults: async () => ({ success: true, data: [] }),
  initializeVault: vi.fn(async () => ({ success: true })),
}));
afterEach(endSession);

test('a new project gets a key that its owner can open, also while their own vault is still being looked for', async () => {
  startSession(sampleUserData());
  const { publicKey, privateKey } = generateKeyPair();
  storedKeys.write({ publicKey, encryptedPrivateKey: 'sealed', salt: 'salt', isProven: true });
  expect(await initializeNewVault('p1')).toEqual({ success: true });
  const [vaultId, key] = vi.mocked(initializeVault).mock.calls[0]!;
  expect([vaultId, unwrapVaultKey(key, privateKey).length]).toEqual(['p1', 44]);
});
