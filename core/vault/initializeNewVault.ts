import { sameId } from '../lib/sameId.ts';
import type { Project } from '../records/project.ts';
import { getProjectVaults, initializeVault } from '../services/vault.ts';
import { ownPublicKey } from './ownPublicKey.ts';
import type { Vault } from './useVault.ts';

/**
 * Makes the vault of a new project ready for whoever created the project, and says whether that worked. Nobody waits for
 * it: what goes wrong is for the console, and the vault can be set up on its own page later.
 */
export async function initializeNewVault(
  projectId: Project['id'],
  { generateVaultKey, wrapVaultKeyFor }: Pick<Vault, 'generateVaultKey' | 'wrapVaultKeyFor'>,
): Promise<boolean> {
  console.debug('Initializing vault for new project:', projectId);
  const vaults = await getProjectVaults();
  if (!vaults.success) return false;
  const vault = vaults.data.find(({ project_id }) => sameId(project_id, projectId));
  if (vault?.has_access) {
    console.debug('Vault already initialized for project');
    return false;
  }
  const publicKey = ownPublicKey();
  if (!publicKey) {
    console.warn('User crypto keys not found, skipping vault initialization');
    return false;
  }
  // One that is not listed yet has the project's id.
  const answer = await initializeVault(vault?.id ?? projectId, wrapVaultKeyFor(generateVaultKey(), publicKey));
  if (!answer.success) console.error('Failed to initialize vault:', answer.error ?? 'no answer');
  return answer.success;
}
