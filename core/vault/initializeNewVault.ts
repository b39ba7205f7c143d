import { NO_ANSWER } from '../api/noAnswer.ts';
import { loadOnDemand } from '../lib/loadOnDemand.ts';
import { sameId } from '../lib/sameId.ts';
import type { Project } from '../records/project.ts';
import { getProjectVaults, initializeVault } from '../services/vault.ts';
import { ownPublicKey } from './ownPublicKey.ts';
import type { VaultResult } from './useVault.ts';

/**
 * Makes the vault of a project ready for the person, who is the first to use it. After its creation nobody waits for this:
 * what goes wrong is for the console then, and the vault can be set up later.
 */
export async function initializeNewVault(projectId: Project['id']): Promise<VaultResult> {
  console.debug('Initializing vault for new project:', projectId);
  const vaults = await getProjectVaults();
  if (!vaults.success) return refusal(vaults.error);
  const vault = vaults.data.find(({ project_id }) => sameId(project_id, projectId));
  if (vault?.has_access) {
    console.debug('Vault already initialized for project');
    return refusal('This vault is ready already.');
  }
  const publicKey = ownPublicKey();
  if (!publicKey) {
    console.warn('User crypto keys not found, skipping vault initialization');
    return refusal('Unlock your vault first.');
  }
  // Those of `useVault` refuse until the person's own vault has been looked for, which takes a while after a reload.
  const { vaultCipher } = await loadOnDemand(() => import('./vaultCipher.ts'));
  const key = vaultCipher.wrapVaultKeyFor(vaultCipher.generateVaultKey(), publicKey);
  // One that is not listed yet has the project's id.
  const answer = await initializeVault(vault?.id ?? projectId, key);
  if (answer.success) return { success: true };
  console.error('Failed to initialize vault:', answer.error);
  return refusal(answer.error);
}

const refusal = (error = NO_ANSWER): VaultResult => ({ success: false, error });
