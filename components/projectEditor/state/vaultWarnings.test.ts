/*
 * Checks which of three outcomes follows from the answers of the vault service: a sure warning,
 * one with “if”, or none. The service is mocked, so each case sets both answers that the warning
 * waits for and then compares its text with a pattern.
 */
import { expect, test, vi } from 'vitest';
import type { BrowserVaultItem } from '#core/records/vault.ts';
import { getBrowserVaultItems, getPersonalEntries, getSharedEntries, getVaultItems } from '#core/services/vault.ts';
import { warnBeforeDeleting, warnBeforeRemoving } from './vaultWarnings.ts';

vi.mock('#core/services/vault.ts');

const login = { id: 1, encrypted_blob: '', blob_iv: '' };
const kept = (vault_id: string): BrowserVaultItem => ({
  ...{ id: 1, resource_id: 2, vault_id, encrypted_vault_key: null },
  ...{ project_name: null, resource_name: null, is_personal: false },
});

// The last two rows differ by vault_uninitialized: hasLogins looks at it before needs_access and
// says no, while needs_access without it leaves the matter open, which gives the “If” text.
// kept('p2') has another vault_id than the project, so it doesn't count.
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

test.each([
  ['a shared login', { vault_logins: [{}] }, [], /^The logins .* go, too/],
  ['shared logins that the person cannot open', { has_vault_data: true, needs_access: true }, [], /^The logins .* go/],
  ['a login of the person alone', {}, [{}], /^The logins .* go, too/],
  ['none', {}, [], /^$/],
  ['some, perhaps: the server refuses to say', undefined, [], /^If logins/],
])('before an entry is removed with which are kept: %s', async (_, found, personal_logins, expected) => {
  // Empty defaults let a row name just what matters. In the second row has_vault_data suffices,
  // with no entry to count.
  const shared = { vault_logins: [], vault_notes: [], has_vault_data: false, ...found };
  const own = { personal_logins, personal_notes: [] };
  vi.mocked(getSharedEntries).mockResolvedValue(
    found ? { success: true, data: shared, ...shared } : { success: false, status: 403 },
  );
  vi.mocked(getPersonalEntries).mockResolvedValue({ success: true, data: own, ...own });
  // No warning is undefined, which toMatch doesn't take; as '' it fits /^$/ and none of the other
  // patterns.
  expect((await warnBeforeRemoving({ id: 1, resource_type: 'file' })) ?? '').toMatch(expected);
});
