/*
 * Re-encrypts what the vault keeps with a task's files from one project's key to another's, and
 * saves nothing itself. Both keys come first, then sealFile reads the shared and personal lists of
 * each file. Shared logins become the updates that travel in the move request; encrypted shared
 * notes and the personal entries become following entries, for saving after it. A missing key, an
 * unreadable list or an entry that doesn't open throws NotMovable, so the caller gets the whole
 * result or none.
 */
import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import type { Task, TaskFile } from '#core/records/task.ts';
import type { StoredEntry } from '#core/records/vault.ts';
import type { SealedFile } from '#core/services/tasks.ts';
import { getProjectVaults } from '#core/services/vault.ts';
import type { Vault } from '#core/vault/useVault.ts';
import type { EntryKind } from '../../vault/entries/entries.ts';
import { NotStored, type Place, readPlace } from '../../vault/entries/entryPlaces.ts';
import { isDeleted, isSet } from '../../vault/entries/storedFields.ts';
import { reencryptVaultItem } from './reencryptVaultItem.ts';

/** Why nothing was moved, in words for the person. */
export class NotMovable extends Error {}

/** An entry that the request to move a task does not take along. */
export interface FollowingEntry {
  readonly file: Pick<TaskFile, 'id' | 'name'>;
  readonly place: Place;
  readonly kind: EntryKind;
  /**
   * Later finds the row to replace: by its id, or by its encrypted content when it has no id.
   */
  readonly before: StoredEntry;
  /** For the new project. */
  readonly after: StoredEntry;
}

interface Move {
  readonly files: readonly TaskFile[];
  readonly from: Task['project_id'];
  readonly to: Project['id'];
  readonly openKey: Vault['getProjectVaultKey'];
}

const NO_ACCESS = "You don't have vault access on the current project — can't re-encrypt items.";
const NO_TARGET = 'Target project has no vault for you yet. Initialize it (or request access) first.';
const NO_ANSWER = "The task's logins couldn't be loaded, so it stays where it is. Try again in a moment.";

/** Loads all that is kept with files in the vault of one project, and seals it for the people of another. */
export async function sealForProject({ files, from, to, openKey }: Move) {
  const vaults = await getProjectVaults();
  if (!vaults.success) throw new NotMovable(vaults.message || NO_ANSWER);
  // `missing` is the message for both a project without a vault and a vault without a key for this
  // person.
  const keyOf = (projectId: Project['id'] | null, missing: string) => {
    const vault = vaults.data.find(({ project_id }) => sameId(project_id, projectId));
    if (!vault?.encrypted_vault_key) throw new NotMovable(missing);
    return openKey(vault.id, vault.encrypted_vault_key).catch((error: Error) => {
      throw new NotMovable(error.message);
    });
  };
  const sourceKey = await keyOf(from, NO_ACCESS);
  const targetKey = await keyOf(to, NO_TARGET);

  // One failing file rejects the whole, so no partial result gets out.
  const sealed = await Promise.all(files.map((file) => sealFile(file, sourceKey, targetKey)));
  return { updates: sealed.map(({ update }) => update), following: sealed.flatMap(({ following }) => following) };
}

async function sealFile(file: TaskFile, sourceKey: string, targetKey: string) {
  const resource = { id: file.id, resource_type: 'file' } as const;
  const [shared, personal] = await Promise.all([load(resource, 'shared'), load(resource, 'personal')]);
  const seal = (entry: StoredEntry) => {
    // Passed on as it is, so a deleted entry that no longer opens can't block the move.
    if (isDeleted(entry)) return entry;
    try {
      return reencryptVaultItem(entry, sourceKey, targetKey);
    } catch {
      const name = typeof entry.label === 'string' && entry.label ? `"${entry.label}"` : 'An entry';
      throw new NotMovable(`${name} of the file "${file.name}" can't be opened, so the task stays where it is.`);
    }
  };
  const follow = (place: Place, kind: EntryKind, entries: readonly StoredEntry[]): FollowingEntry[] =>
    entries.map((before) => ({ file, place, kind, before, after: seal(before) }));

  // Keeps the order and the deleted logins, so this is the complete list for the file.
  const update: SealedFile = { file_id: file.id, vault_logins: shared.login.map(seal) };
  // Plain notes need no new key and are left out. `is_encrypted` counts only where `encrypted` is
  // null or undefined.
  const isSealed = (note: StoredEntry) => !isDeleted(note) && isSet(note.encrypted ?? note.is_encrypted);
  return {
    update,
    following: [
      ...follow('shared', 'note', shared.note.filter(isSealed)),
      ...follow('personal', 'login', personal.login),
      ...follow('personal', 'note', personal.note.filter(isSealed)),
    ],
  };
}

async function load(...place: Parameters<typeof readPlace>): ReturnType<typeof readPlace> {
  try {
    return await readPlace(...place);
  } catch (error) {
    throw new NotMovable(error instanceof NotStored && error.isRefused ? NO_ACCESS : NO_ANSWER);
  }
}
