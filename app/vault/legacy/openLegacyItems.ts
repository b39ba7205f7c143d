import { startStopwatch } from '#core/lib/clock.ts';
import { decryptField } from '#core/lib/vault/vaultCrypto.ts';
import type { BrowserVaultItem } from '#core/records/vault.ts';
import type { Vault } from '#core/vault/useVault.ts';
import { pause } from '#ui/loading/pause.ts';

/** A login kept with a file, link or note of some project, as its people read it. */
export interface LegacyItem {
  /** Not the server's, which may number them anew: what is revealed of one item must not turn into another's. */
  readonly id: string;
  readonly vault_id: string;
  readonly project_name: string;
  readonly resource_name: string | null;
  readonly is_personal: boolean;
  readonly label: string;
  readonly username: string | null;
  readonly password: string | null;
  readonly url: string | null;
}

/** Milliseconds at a stretch, after which clicks and keys get their turn. */
const PORTION = 8;

/** Opens the items one after another; those of a vault whose key does not open are left out and counted. */
export async function openLegacyItems(
  sealed: readonly BrowserVaultItem[],
  getProjectVaultKey: Vault['getProjectVaultKey'],
  signal: AbortSignal,
): Promise<{ readonly items: readonly LegacyItem[]; readonly unopened: number }> {
  const items: LegacyItem[] = [];
  let worked = startStopwatch();
  for (const item of sealed) {
    signal.throwIfAborted();
    if (worked() >= PORTION) {
      await pause(0, signal);
      worked = startStopwatch();
    }
    const key = await getProjectVaultKey(item.vault_id, item.encrypted_vault_key).catch(() => undefined);
    if (key !== undefined) items.push(open(item, key));
  }
  await pause(0, signal); // a lock that came meanwhile is no key that fails
  return { items, unopened: sealed.length - items.length };
}

function open(item: BrowserVaultItem, key: string): LegacyItem {
  const { id, vault_id, is_personal, password_iv } = item;
  return {
    id: [vault_id, is_personal, id, password_iv].join('/'),
    vault_id,
    project_name: item.project_name || 'Unknown Project',
    resource_name: item.resource_name,
    is_personal,
    label: textOf(item.encrypted_label, key, item.label_iv) || toText(item.label) || 'Untitled',
    username: textOf(item.encrypted_username, key, item.username_iv),
    password: textOf(item.encrypted_password, key, item.password_iv),
    url: toText(item.url) || textOf(item.encrypted_url, key, item.url_iv),
  };
}

/** What a sealed field holds; null for one that does not open. */
function textOf(encrypted: string | null | undefined, key: string, iv: string | null | undefined): string | null {
  try {
    return toText(decryptField(encrypted, key, iv));
  } catch {
    return null;
  }
}

/** Entries are stored as colleagues send them: any field may hold anything. */
function toText(value: unknown): string | null {
  return typeof value === 'string' || typeof value === 'number' ? String(value) : null;
}
