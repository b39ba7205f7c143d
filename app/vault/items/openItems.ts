import { isRecord } from '#core/lib/parseRecord.ts';
import type { VaultItem, VaultLogin } from '#core/records/vault.ts';
import type { Vault } from '#core/vault/useVault.ts';

export interface OpenItem extends VaultItem {
  /** With all that was sealed, also what this client does not know. None when it did not open. */
  readonly login: VaultLogin | undefined;
}

export type ReadableItem = OpenItem & { readonly login: VaultLogin };

export const isReadable = (item: OpenItem): item is ReadableItem => item.login !== undefined;

/** A login of the form's fields alone. */
export function loginOf(fill: (field: keyof VaultLogin) => string): VaultLogin {
  return {
    name: fill('name'),
    username: fill('username'),
    password: fill('password'),
    url: fill('url'),
    notes: fill('notes'),
  };
}

/** Opens each item by itself, so that a broken one keeps none of the others back. */
export function openItems(items: readonly VaultItem[], vault: Vault, key: string): readonly OpenItem[] {
  return items.map((item) => {
    try {
      return { ...item, login: readLogin(vault.decryptItemBlob(item.encrypted_blob, item.blob_iv, key)) };
    } catch {
      return { ...item, login: undefined };
    }
  });
}

/** Throws for what is no login: shown as an empty one, it could be saved over. */
function readLogin(content: unknown): VaultLogin {
  if (!isRecord(content)) throw new Error('No login');
  const fields = loginOf((field) => {
    const value = content[field] ?? '';
    if (typeof value !== 'string') throw new Error('No login');
    return value;
  });
  return { ...content, ...fields };
}
