/*
 * Works out how a person stands to one project's vault from the server's list and, where that
 * gives no key, from their own request for access. A list that can't be fetched becomes "failed",
 * while a key that doesn't open rejects and is left to the caller.
 */
import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import type { ProjectVault } from '#core/records/vault.ts';
import { getMyVaultRequest, getProjectVaults } from '#core/services/vault.ts';
import type { Vault } from '#core/vault/useVault.ts';

/** How a person stands to the vault of a project. */
export interface ProjectAccess {
  readonly state: 'loading' | 'failed' | 'no_vault' | 'has_access' | 'no_access' | 'requested' | 'denied';
  readonly vaultId?: ProjectVault['id'];
  /** The vault's opened key. */
  readonly key?: string;
}

/** Throws when the project's key does not open. */
export async function findProjectAccess(
  projectId: Project['id'],
  openKey: Vault['getProjectVaultKey'],
): Promise<ProjectAccess> {
  const answer = await getProjectVaults();
  if (!answer.success) return { state: 'failed' };
  const vault = answer.data.find(({ project_id }) => sameId(project_id, projectId));
  if (!vault || vault.vault_uninitialized) return { state: 'no_vault' };
  const vaultId = vault.id;
  // Access without a sealed key is not enough; it falls through to the request.
  if (vault.has_access && vault.encrypted_vault_key) {
    return { state: 'has_access', vaultId, key: await openKey(vaultId, vault.encrypted_vault_key) };
  }
  const request = await getMyVaultRequest(vaultId);
  // A request that can't be looked up counts as none, so the state becomes "no_access".
  const status = request.success ? request.status : undefined;
  if (status === 'pending') return { state: 'requested', vaultId };
  return { state: status === 'denied' ? 'denied' : 'no_access', vaultId };
}
