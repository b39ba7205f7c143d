import { ownRefusal } from '#core/api/ownRefusal.ts';
import type { Project } from '#core/records/project.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { getMyVaultRequest, getPersonalVaultItems, getVaultItems, needsVaultAccess } from '#core/services/vault.ts';
import type { Vault } from '#core/vault/useVault.ts';
import { type OpenItem, openItems } from './openItems.ts';
import { shareProjectKey } from './shareProjectKey.ts';

/** What is missing before a person can open a project's vault. */
export interface NoAccess {
  readonly status: 'needs_bootstrap' | 'needs_request' | 'requested';
  /** Why the server refuses them: a request for access would be refused as well. */
  readonly reason?: string | undefined;
}

/** What a project's vault holds for the person. */
export type SharedItems =
  | { readonly status: 'loading' }
  | NoAccess
  | { readonly status: 'ok'; readonly key: string; readonly items: readonly OpenItem[] };

/** Opens a project's vault, and gives its key to colleagues who lack one. */
export async function loadSharedItems(
  vault: Vault,
  projectId: Project['id'],
): Promise<ServiceResult<{ readonly shared: SharedItems }>> {
  const answer = await getVaultItems(projectId);
  if (needsVaultAccess(answer)) {
    vault.forgetProjectKey(projectId);
    if (answer.success && answer.vault_uninitialized) return { success: true, shared: { status: 'needs_bootstrap' } };
    if (!answer.success) return { success: true, shared: { status: 'needs_request', reason: answer.data?.error } };
    const request = await getMyVaultRequest(projectId);
    const isPending = request.success && request.status === 'pending';
    return { success: true, shared: { status: isPending ? 'requested' : 'needs_request' } };
  }
  if (!answer.success) return { ...answer, message: answer.error };
  let key: string;
  try {
    key = vault.getFirstClassVaultKey(projectId, answer.wrapped_key);
  } catch {
    console.warn('Failed to load vault: its key does not open');
    return ownRefusal('Your key to this vault does not open.');
  }
  const items = openItems(answer.items, vault, key);
  void shareProjectKey(vault, projectId);
  return { success: true, shared: { status: 'ok', key, items } };
}

/** Those that only the person can open. */
export async function loadPersonalItems(
  vault: Vault,
  projectId: Project['id'],
): Promise<ServiceResult<{ readonly personal: readonly OpenItem[] }>> {
  const answer = await getPersonalVaultItems(projectId);
  if (!answer.success) return { ...answer, message: answer.error };
  const key = await vault.getPersonalKey().catch(() => undefined); // none once the vault is locked
  return key ? { success: true, personal: openItems(answer.items, vault, key) } : { success: false };
}
