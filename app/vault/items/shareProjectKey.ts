import type { Project } from '#core/records/project.ts';
import { getVaultMembers, shareVaultKey } from '#core/services/vault.ts';
import { publicKeyFor } from '#core/vault/ownPublicKey.ts';
import type { Vault } from '#core/vault/useVault.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

/** Gives a project's open key to all whom the server names as lacking one. Nobody waits for it. */
export async function shareProjectKey(vault: Vault, projectId: Project['id']): Promise<void> {
  const answer = await getVaultMembers(projectId);
  if (!answer.success) return;
  const lacking = answer.members.flatMap((member) => {
    const publicKey = member.has_access ? undefined : publicKeyFor(member);
    return publicKey ? [{ user_id: member.user_id, publicKey }] : [];
  });
  if (lacking.length === 0) return;
  try {
    const key = vault.getFirstClassVaultKey(projectId, null); // refused once it is locked or taken away
    const keys = lacking.flatMap(({ user_id, publicKey }) => {
      try {
        return [{ user_id, wrapped_key: vault.wrapVaultKeyFor(key, publicKey) }];
      } catch {
        return []; // a damaged public key is no reason to leave the others out
      }
    });
    if (keys.length === 0) return;
    const shared = await shareVaultKey(projectId, keys);
    const count = shared.success ? (shared.granted?.length ?? 0) : 0;
    if (count > 0) toastSuccess(`Shared vault access with ${count} teammate(s)`);
  } catch {
    console.warn('Lazy-wrap failed');
  }
}
