import { sameId } from '#core/lib/sameId.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { VaultAccessRequest } from '#core/records/vault.ts';
import { answerVaultRequest, getProjectVaults, getVaultMembers, grantVaultAccess } from '#core/services/vault.ts';
import type { Vault } from '#core/vault/useVault.ts';

/** Why a request could not be granted. */
export interface GrantFailure extends Pick<ServiceFailure, 'signedOut' | 'authExpired'> {
  readonly message: string;
  /** The person has no access to this vault themselves, or no longer. */
  readonly isShutOut: boolean;
}

/** Seals the key of a vault for the person who asks for it. Gives what stood in the way, if anything did. */
export async function grantAccess(
  { id, vault_id, requester_user_id }: VaultAccessRequest,
  { getProjectVaultKey, wrapVaultKeyFor }: Pick<Vault, 'getProjectVaultKey' | 'wrapVaultKeyFor'>,
): Promise<GrantFailure | undefined> {
  const vaults = await getProjectVaults();
  if (!vaults.success) return failure(vaults);
  const vault = vaults.data.find((row) => sameId(row.id, vault_id));
  if (!vault?.encrypted_vault_key) return { message: 'Could not find vault key', isShutOut: true };

  const answer = await getVaultMembers(vault.project_id);
  if (!answer.success) return failure(answer);
  const requester = answer.members.find((member) => sameId(member.user_id, requester_user_id));
  if (!requester?.public_key) return failure({ success: false, error: 'The requester has no public key.' });
  let sealedKey: string;
  try {
    sealedKey = wrapVaultKeyFor(await getProjectVaultKey(vault.id, vault.encrypted_vault_key), requester.public_key);
  } catch {
    return failure({ success: false, error: 'The key could not be opened or sealed.' });
  }

  const granted = await grantVaultAccess(vault.id, requester_user_id, sealedKey);
  if (!granted.success) return failure(granted, granted.status ? granted.error : undefined);
  const answered = await answerVaultRequest(id, 'approved');
  return answered.success ? undefined : failure(answered);
}

function failure(answer: ServiceFailure, message = 'Failed to grant access'): GrantFailure {
  const { error, status, signedOut, authExpired } = answer;
  console.error('Grant access error:', error);
  return { message, isShutOut: Number(status) === 403, signedOut, authExpired };
}
