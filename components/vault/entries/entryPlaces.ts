import type { AuthorizedAnswer } from '#core/api/authorizedFetch.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { StoredEntry } from '#core/records/vault.ts';
import {
  createPersonalEntry,
  deletePersonalEntry,
  getPersonalEntries,
  getSharedEntries,
  needsVaultAccess,
  type PersonalEntry,
  saveSharedEntries,
  updatePersonalEntry,
  type VaultResource,
} from '#core/services/vault.ts';
import type { EntryKind } from './entries.ts';
import { isDeleted } from './storedFields.ts';

/** Where the entries of a file are kept: for all people of its project, or for one. */
export type Place = 'shared' | 'personal';

/** All entries of a place, as they came. */
export type PlaceLists = { readonly [Kind in EntryKind]: readonly StoredEntry[] };

/** Names what was created. */
type Answer = AuthorizedAnswer<object> & { readonly id?: unknown };

/** Somebody has changed or deleted the entry meanwhile, so nothing was sent. */
export class ChangedMeanwhile extends Error {}

/** The server has not stored a change, has not said so, or could not tell what it has. */
export class NotStored extends Error {
  readonly place: Place;
  readonly answer: ServiceFailure;
  /** The person is no longer let into the vault. */
  readonly isRefused: boolean;
  constructor(place: Place, answer: Answer) {
    super('Not stored');
    this.place = place;
    this.answer = answer.success ? { success: false } : answer;
    this.isRefused = needsVaultAccess(answer);
  }
}

export async function readPlace(resource: VaultResource, place: Place): Promise<PlaceLists> {
  if (place === 'shared') {
    const answer = await getSharedEntries(resource);
    if (!answer.success || needsVaultAccess(answer)) throw new NotStored(place, answer);
    return { login: answer.vault_logins, note: answer.vault_notes };
  }
  const answer = await getPersonalEntries(resource);
  if (!answer.success || needsVaultAccess(answer)) throw new NotStored(place, answer);
  return { login: answer.personal_logins, note: answer.personal_notes };
}

/** Replaces all shared entries. Those that are marked as deleted go now. */
export function sendShared(resource: VaultResource, { login, note }: PlaceLists): Promise<Answer> {
  const kept = (rows: readonly StoredEntry[]) => rows.filter((row) => !isDeleted(row));
  return saveSharedEntries(resource, { vault_logins: kept(login), vault_notes: kept(note) });
}

/** Puts `row` in the place of the personal entry `before`. Without the first that one is deleted, without the second `row` is new. */
export async function sendPersonal(
  resource: VaultResource,
  before: StoredEntry | undefined,
  row: StoredEntry | undefined,
): Promise<Answer> {
  const id = before?.id as number;
  if (!row) return deletePersonalEntry(resource, id);
  const { id: _id, ...entry } = row;
  if (before) return updatePersonalEntry(resource, id, entry as PersonalEntry);
  const answer = await createPersonalEntry(resource, entry as PersonalEntry);
  return answer.success ? { ...answer, id: answer.item.id } : answer;
}
