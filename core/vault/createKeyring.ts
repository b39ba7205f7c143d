/*
 * Keeps a person's key pair and the vault keys unwrapped with it, in memory alone. Reading a key
 * goes through a check that the pair is there, and `drop` empties everything at once. `open`
 * leaves the cached keys as they are, so another pair needs a `drop` first.
 */
import { deriveKey, unwrapVaultKey } from '../lib/vault/vaultCrypto.ts';

export interface OpenKeys {
  readonly publicKey: string;
  readonly privateKey: string;
  readonly devicePrivateKey?: string;
}

/** Holds the person's keys while their vault is open, and the keys that these have opened. */
export function createKeyring() {
  let keys: OpenKeys | undefined;
  let personalKey: Promise<string> | undefined;
  const vaultKeys = new Map<string, string>();
  const projectKeys = new Map<string, string>();

  function opened(): OpenKeys {
    if (!keys) throw new Error('Vault is locked');
    return keys;
  }

  function unwrapOnce(known: Map<string, string>, id: string, wrappedKey: string | null | undefined): string {
    const { privateKey } = opened();
    // The wrapped key may be null as long as the id is cached. If unwrapping throws, nothing is
    // cached and the next call tries again.
    const key = known.get(id) ?? unwrapVaultKey(wrappedKey, privateKey);
    known.set(id, key);
    return key;
  }

  return {
    keys: () => keys,
    open: (own: OpenKeys) => void (keys = own),
    drop(): void {
      keys = personalKey = undefined;
      vaultKeys.clear();
      projectKeys.clear();
    },
    size: () => vaultKeys.size,

    async getProjectVaultKey(vaultId: string, wrappedKey: string | null | undefined): Promise<string> {
      // Outside the `try`, so that a locked vault isn't logged as a failed decryption.
      opened();
      try {
        return unwrapOnce(vaultKeys, vaultId, wrappedKey);
      } catch (error) {
        console.debug('Failed to decrypt vault key');
        throw error;
      }
    },
    getFirstClassVaultKey: (projectId: string, wrappedKey: string | null | undefined) =>
      unwrapOnce(projectKeys, projectId, wrappedKey),
    cacheFirstClassVaultKey(projectId: string, key: string): void {
      if (keys) projectKeys.set(projectId, key);
    },
    forgetProjectKey(projectId: string): boolean {
      // Deleted on a line of its own, since `||` would skip it when the other map had the key.
      const wasOpen = vaultKeys.delete(projectId);
      return projectKeys.delete(projectId) || wasOpen;
    },
    async getPersonalKey(): Promise<string> {
      const own = opened();
      // The promise is cached, so calls at the same time share one derivation.
      personalKey ??= deriveKey(own.privateKey, own.publicKey);
      const key = await personalKey;
      // Compares the object itself: a lock during the wait counts even if the vault was opened
      // again since.
      if (keys !== own) throw new Error('Vault is locked');
      return key;
    },
  };
}
