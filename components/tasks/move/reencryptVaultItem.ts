import { present } from '#core/lib/clock.ts';
import { decrypt, encrypt } from '#core/lib/vault/vaultCrypto.ts';
import type { StoredEntry } from '#core/records/vault.ts';

const SEALED = /^encrypted_(.+)/;

/**
 * A login or note whose every sealed value opens with another key: also custom fields, and what only newer clients know.
 * Throws when one does not open with the first key.
 */
export function reencryptVaultItem(item: StoredEntry, sourceKey: string, targetKey: string): StoredEntry {
  const anew: Record<string, unknown> = {};
  for (const [name, value] of Object.entries(item)) {
    const field = SEALED.exec(name)?.[1];
    if (!field || !value) continue;
    const sealed = encrypt(decrypt(value as string, sourceKey, item[`${field}_iv`] as string), targetKey);
    anew[name] = sealed.encrypted;
    anew[`${field}_iv`] = sealed.iv;
  }
  return { ...item, ...anew, updated_at: new Date(present()).toISOString() };
}
