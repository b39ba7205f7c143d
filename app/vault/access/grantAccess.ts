import { isUnanswered, isUnreachable } from '#core/api/isUnanswered.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { VaultAccessRequest } from '#core/records/vault.ts';
import {
  answerVaultRequest,
  getProjectVaults,
  getVaultMembers,
  grantVaultAccess,
  needsVaultAccess,
} from '#core/services/vault.ts';
import { publicKeyFor } from '#core/vault/ownPublicKey.ts';
import type { Vault } from '#core/vault/useVault.ts';

/** Seals the key of a vault for the person who asks for it. Gives what stood in the way, with the `message` to show. */
export async function grantAccess(
  { id, vault_id, requester_user_id }: VaultAccessRequest,
  { getProjectVaultKey, wrapVaultKeyFor, forgetProjectKey }: Vault,
): Promise<ServiceFailure | undefined> {
  const vaults = await getProjectVaults();
  if (!vaults.success) return failure(vaults);
  const vault = vaults.data.find((row) => sameId(row.id, vault_id));
  if (!vault?.encrypted_vault_key) {
    forgetProjectKey(vault_id);
    return failure({ success: false }, 'Could not find vault key');
  }

  const answer = await getVaultMembers(vault.project_id);
  if (needsVaultAccess(answer)) forgetProjectKey(vault_id);
  if (!answer.success) return failure(answer);
  const requester = answer.members.find((member) => sameId(member.user_id, requester_user_id));
  const publicKey = requester && publicKeyFor(requester);
  if (!publicKey) return failure({ success: false, error: 'The requester has no public key.' });
  let sealedKey: string;
  try {
    sealedKey = wrapVaultKeyFor(await getProjectVaultKey(vault.id, vault.encrypted_vault_key), publicKey);
  } catch {
    return failure({ success: false, error: 'The key could not be opened or sealed.' });
  }

  const granted = await grantVaultAccess(vault.id, requester_user_id, sealedKey);
  if (needsVaultAccess(granted)) forgetProjectKey(vault_id);
  if (!granted.success && !(isUnanswered(granted) && (await hasAccess(vault.project_id, requester_user_id)))) {
    return failure(granted, isUnreachable(granted) ? undefined : granted.error);
  }
  // They have access by now, whatever comes of this; a request that stays can be answered once more.
  await answerVaultRequest(id, 'approved');
  return undefined;
}

async function hasAccess(projectId: Project['id'], userId: number): Promise<boolean> {
  const answer = await getVaultMembers(projectId);
  return answer.success && answer.members.some(({ user_id, has_access }) => has_access && sameId(user_id, userId));
}

function failure(answer: ServiceFailure, message = 'Failed to grant access'): ServiceFailure {
  console.warn('Grant access error:', answer.error ?? message);
  return { ...answer, message };
}
