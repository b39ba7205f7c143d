import { isUnanswered } from '#core/api/createOnce.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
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
import { toastSuccess } from '#ui/toasts/toasts.ts';
import type { EntryKind } from './entries.ts';
import { isDeleted, TYPED_FIELDS } from './storedFields.ts';

export type Place = 'shared' | 'personal';

/** All entries of one place; the shared ones are saved whole. */
export type PlaceLists = { readonly [Kind in EntryKind]: readonly StoredEntry[] };

/** The server has not stored a change, has not said so, or could not tell what it has. */
export class NotStored extends Error {
  readonly place: Place;
  readonly answer: ServiceFailure;
  /** The person is no longer let into the vault. */
  readonly isRefused: boolean;
  constructor(place: Place, answer: Parameters<typeof needsVaultAccess>[0]) {
    super('Not stored');
    this.place = place;
    this.answer = answer.success ? { success: false } : answer;
    this.isRefused = needsVaultAccess(answer);
  }
}

/** Somebody else has changed or deleted the entry, so nothing was sent. */
export class ChangedMeanwhile extends Error {}

/** Whether a stored entry is the one that is meant, as it was last seen. */
export type Recognize = (row: StoredEntry) => boolean;

/** The id alone would not do: some have none, and others change an entry without a new one. */
export const unchanged =
  (kind: EntryKind, seen: StoredEntry): Recognize =>
  (row) =>
    String(row.id ?? '') === String(seen.id ?? '') && holdsSame(kind, row, seen);

const holdsSame = (kind: EntryKind, row: StoredEntry, other: StoredEntry) =>
  TYPED_FIELDS[kind].every((field) => isEqualObject(row[field] ?? '', other[field] ?? ''));

export const hasId = (rows: readonly StoredEntry[], id: unknown) => rows.some((row) => sameId(row?.id as Id, id as Id));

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

export const find = (rows: readonly StoredEntry[], versions: readonly Recognize[]) =>
  rows.findIndex((row) => row && !isDeleted(row) && versions.some((isIt) => isIt(row)));

interface Change {
  readonly resource: VaultResource;
  readonly place: Place;
  readonly kind: EntryKind;
  /** How the entry may be stored by now. What is sent is added, for a next try: its answer may be lost. */
  readonly versions: Recognize[];
  /** What to store instead; nothing deletes the entry. `at` is -1 when it is not there. */
  readonly next: (rows: readonly StoredEntry[], at: number) => StoredEntry | undefined;
}

/** Changes one entry in what the server has at this moment. Resolves to what it has then. */
export async function changeStored({ resource, place, kind, versions, next }: Change): Promise<PlaceLists> {
  const lists = await readPlace(resource, place);
  const rows = lists[kind];
  const at = find(rows, versions);
  const row = next(rows, at);
  if (at < 0 && !row) return lists;

  const count = (among: readonly StoredEntry[]) => among.filter((other) => find([other], versions) === 0).length;
  let isDone = (now: PlaceLists) => count(now[kind]) < count(rows);
  if (row) {
    const isIt: Recognize =
      row.id === undefined ? (other) => !hasId(rows, other.id) && holdsSame(kind, other, row) : unchanged(kind, row);
    versions.push(isIt);
    isDone = (now) => find(now[kind], [isIt]) >= 0;
  }

  const changed = (stored = row) => ({
    ...lists,
    [kind]: at < 0 ? [...rows, stored!] : rows.toSpliced(at, 1, ...(stored ? [stored] : [])),
  });
  const answer =
    place === 'shared' ? await sendShared(resource, changed()) : await sendPersonal(resource, rows[at], row);
  let now: PlaceLists | undefined;
  if (answer.success) now = needsVaultAccess(answer) ? undefined : changed(row && { ...row, id: row.id ?? answer.id });
  else if (isUnanswered(answer)) {
    const found = await readPlace(resource, place).catch(() => undefined);
    now = found && isDone(found) ? found : undefined;
  }
  if (!now) throw new NotStored(place, answer);
  if (place === 'shared') toastSuccess('Vault data saved');
  return now;
}

type Sent = Parameters<typeof needsVaultAccess>[0] & { readonly id?: unknown };

function sendShared(resource: VaultResource, { login, note }: PlaceLists): Promise<Sent> {
  const kept = (rows: readonly StoredEntry[]) => rows.filter((row) => !isDeleted(row));
  return saveSharedEntries(resource, { vault_logins: kept(login), vault_notes: kept(note) });
}

async function sendPersonal(
  resource: VaultResource,
  before: StoredEntry | undefined,
  row: StoredEntry | undefined,
): Promise<Sent> {
  const id = before?.id as number;
  if (!row) return deletePersonalEntry(resource, id);
  const { id: _id, ...entry } = row;
  if (before) return updatePersonalEntry(resource, id, entry as PersonalEntry);
  const answer = await createPersonalEntry(resource, entry as PersonalEntry);
  return answer.success ? { ...answer, id: answer.item.id } : answer;
}
