import { expect, test, vi } from 'vitest';
import type { BrowserVaultItem } from '#core/records/vault.ts';
import { getBrowserVaultItems, getVaultItems } from '#core/services/vault.ts';
import { warnBeforeDeleting } from './vaultWarnings.ts';

vi.mock('#core/services/vault.ts');

const login = { id: 1, encrypted_blob: '', blob_iv: '' };
const kept = (vault_id: string): BrowserVaultItem => ({
  ...{ id: 1, resource_id: 2, vault_id, encrypted_vault_key: null },
  ...{ project_name: null, resource_name: null, is_personal: false },
});

test.each([
  ['a login in its vault', { items: [login] }, [], /^The logins .* go, too/],
  ['a login with one of its files', { items: [] }, [kept('p1')], /^The logins .* go, too/],
  ['logins elsewhere alone', { items: [] }, [kept('p2')], undefined],
  ['no vault', { items: [], needs_access: true, vault_uninitialized: true }, [], undefined],
  ['a vault that the person cannot open', { items: [], needs_access: true }, [], /^If logins/],
])('before a project with %s is deleted', async (_, vault, items, expected) => {
  vi.mocked(getVaultItems).mockResolvedValue({ success: true, data: vault, ...vault });
  vi.mocked(getBrowserVaultItems).mockResolvedValue({ success: true, data: { items }, items });
  const warning = await warnBeforeDeleting('p1');
  if (expected) expect(warning).toMatch(expected);
  else expect(warning).toBeUndefined();
});
