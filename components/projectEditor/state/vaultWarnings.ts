import { sameId } from '#core/lib/sameId.ts';
import { within } from '#core/lib/within.ts';
import type { Project } from '#core/records/project.ts';
import {
  getBrowserVaultItems,
  getPersonalEntries,
  getSharedEntries,
  getVaultItems,
  type VaultResource,
} from '#core/services/vault.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { isLastKeeper } from './isLastKeeper.ts';

const PATIENCE_MS = 3000;

/** Whether logins are kept in a project, in its vault or with files; nothing where the person cannot see that. */
async function hasLogins(projectId: Project['id']): Promise<boolean | undefined> {
  const [vault, kept] = await Promise.all([getVaultItems(projectId), getBrowserVaultItems()]);
  const isHere = (item: { readonly vault_id: string }) => sameId(item.vault_id, projectId);
  if ((vault.success && vault.items.length > 0) || (kept.success && kept.items?.some(isHere))) return true;
  if (vault.success && vault.vault_uninitialized) return false;
  return vault.success && kept.success && !vault.needs_access ? false : undefined;
}

/** For the question before a project is deleted. */
export async function warnBeforeDeleting(projectId: Project['id']): Promise<string | undefined> {
  const areThere = await within(PATIENCE_MS, hasLogins(projectId));
  if (areThere === false) return undefined;
  return areThere ? 'The logins that are kept there go, too.' : 'If logins are kept there, they go, too.';
}

/** The same for one file, link or note. */
async function hasLoginsWith(entry: VaultResource): Promise<boolean | undefined> {
  const [shared, own] = await Promise.all([getSharedEntries(entry), getPersonalEntries(entry)]);
  // Who has no key to the vault may get no entries to count.
  if (shared.success && (shared.has_vault_data || shared.vault_logins.length + shared.vault_notes.length > 0))
    return true;
  if (own.success && own.personal_logins.length + own.personal_notes.length > 0) return true;
  return shared.success && own.success ? false : undefined;
}

/** For the question before a file, link or note is removed. */
export async function warnBeforeRemoving(entry: VaultResource): Promise<string | undefined> {
  const areThere = await within(PATIENCE_MS, hasLoginsWith(entry));
  if (areThere === false) return undefined;
  return areThere ? 'The logins that are kept with it go, too.' : 'If logins are kept with it, they go, too.';
}

/** For the question before the person leaves a project. */
export async function warnBeforeLeaving(store: AppStore, projectId: Project['id']): Promise<string | undefined> {
  const me = store.now().userData;
  if (!me || me.role === 'guest_user') return undefined; // they have no vault
  const [areThere, isLast] = await Promise.all([
    within(PATIENCE_MS, hasLogins(projectId)),
    isLastKeeper(projectId, me.companyUser.id),
  ]);
  const warnings = [
    areThere && 'The same goes for the logins that are kept there.',
    isLast && 'Nobody else has the key to its vault: without you nobody could open it again.',
    isLast === undefined && 'If nobody else has the key to its vault, nobody could open it again.',
  ];
  return warnings.filter(Boolean).join(' ');
}
