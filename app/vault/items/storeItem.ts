import { createOnce, type Unanswered } from '#core/api/createOnce.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { hostOf } from '#core/lib/hostOf.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { VaultItem, VaultLogin } from '#core/records/vault.ts';
import {
  createPersonalVaultItem,
  createVaultItem,
  deletePersonalVaultItem,
  deleteVaultItem,
  getPersonalVaultItems,
  getVaultItems,
  type SealedLogin,
  updateVaultItem,
} from '#core/services/vault.ts';
import type { Vault } from '#core/vault/useVault.ts';

export type Scope = 'shared' | 'personal';

export interface NewItem {
  readonly projectId: Project['id'];
  readonly scope: Scope;
  readonly login: VaultLogin;
  /** No two are alike, even of the same login. */
  readonly sealed: SealedLogin;
}

export function sealLogin(vault: Vault, login: VaultLogin, key: string): SealedLogin {
  return { type: 'login', ...vault.encryptItemBlob(login, key), domain: hostOf(login.url) };
}

/** Stores the item of one form once, though the answer to a try may be lost, and as the form has it at the last try. */
export function createItemOnce(unanswered: Unanswered<NewItem>) {
  return createOnce<NewItem, object>(
    ({ projectId, scope, sealed }) => {
      if (scope === 'shared') return createVaultItem(projectId, sealed);
      const { domain: _, ...personal } = sealed;
      return createPersonalVaultItem({ ...personal, project_id: projectId });
    },
    async ({ projectId, scope, login, sealed }, wanted) => {
      const isShared = scope === 'shared';
      const answer = await (isShared ? getVaultItems(projectId) : getPersonalVaultItems(projectId));
      if (!answer.success) return answer;
      const stored = answer.items.find(({ encrypted_blob }) => encrypted_blob === sealed.encrypted_blob);
      if (!stored) return undefined;
      if (scope === wanted.scope && isEqualObject(login, wanted.login)) return { success: true };
      const removal = await (isShared ? deleteVaultItem(projectId, stored.id) : deletePersonalVaultItem(stored.id));
      return removal.success ? undefined : removal;
    },
    unanswered,
  );
}

/** What the server has in place of the item that somebody began to edit; nothing when it was deleted. */
interface ChangedElsewhere {
  readonly isChanged: true;
  readonly stored: VaultItem | undefined;
}

/**
 * Replaces the item of one form, unless somebody else has changed it meanwhile. `sentBefore` holds what the form has sent:
 * an answer may have been lost.
 */
export function replaceItem(sentBefore: Set<SealedLogin['encrypted_blob']>) {
  return async (
    projectId: Project['id'],
    { id, encrypted_blob }: VaultItem,
    sealed: SealedLogin,
  ): Promise<{ readonly success: true } | ServiceFailure | ChangedElsewhere> => {
    sentBefore.add(sealed.encrypted_blob);
    const answer = await getVaultItems(projectId);
    if (!answer.success) return answer;
    if (answer.needs_access) return { success: false, status: 403 };
    const stored = answer.items.find((item) => sameId(item.id, id));
    const isKnown = stored && (stored.encrypted_blob === encrypted_blob || sentBefore.has(stored.encrypted_blob));
    if (!isKnown) return { isChanged: true, stored };
    return updateVaultItem(projectId, id, sealed);
  };
}
