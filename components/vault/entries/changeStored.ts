import { isUnanswered } from '#core/api/isUnanswered.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import type { StoredEntry } from '#core/records/vault.ts';
import { needsVaultAccess, type VaultResource } from '#core/services/vault.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import type { EntryKind } from './entries.ts';
import { NotStored, type Place, type PlaceLists, readPlace, sendPersonal, sendShared } from './entryPlaces.ts';
import { isDeleted, TYPED_FIELDS } from './storedFields.ts';

/** Whether a stored entry is the one that is meant, just as it was last seen. */
export type Recognize = (row: StoredEntry) => boolean;

/** The id alone would not do: some have none, and an entry keeps it when others change it. */
export const unchanged =
  (kind: EntryKind, seen: StoredEntry): Recognize =>
  (row) =>
    String(row.id ?? '') === String(seen.id ?? '') && holdsSame(kind, row, seen);

const holdsSame = (kind: EntryKind, row: StoredEntry, other: StoredEntry) =>
  TYPED_FIELDS[kind].every((field) => isEqualObject(row[field] ?? '', other[field] ?? ''));

export const hasId = (rows: readonly StoredEntry[], id: unknown) => rows.some((row) => sameId(row?.id as Id, id as Id));

/** Those of a list that are the entry in one of the versions that it may have by now. */
export const findVersions = (rows: readonly StoredEntry[], versions: readonly Recognize[]) =>
  rows.filter((row) => row && !isDeleted(row) && versions.some((isIt) => isIt(row)));

interface Change {
  readonly resource: VaultResource;
  readonly place: Place;
  readonly kind: EntryKind;
  /** What is sent is added, so that a next try finds it when the answer is lost. */
  readonly versions: Recognize[];
  /** Gives what to store in place of the entry, or nothing to delete it. Both it and `found` may not be there. */
  readonly next: (rows: readonly StoredEntry[], found: StoredEntry | undefined) => StoredEntry | undefined;
}

/** Changes one entry in what the server has at this moment. Resolves to what it has then. */
export async function changeStored({ resource, place, kind, versions, next }: Change): Promise<PlaceLists> {
  const lists = await readPlace(resource, place);
  const rows = lists[kind];
  const before = findVersions(rows, versions);
  const [found] = before;
  const row = next(rows, found);
  if (!found && !row) return lists;

  let isDone = (now: PlaceLists) => findVersions(now[kind], versions).length < before.length;
  if (row) {
    const isNew = row.id === undefined; // the server numbers personal ones
    const isSent: Recognize = isNew
      ? (other) => !hasId(rows, other.id) && holdsSame(kind, other, row)
      : unchanged(kind, row);
    versions.push(isSent);
    isDone = (now) => findVersions(now[kind], [isSent]).length > 0;
  }

  const at = found ? rows.indexOf(found) : rows.length;
  const changed = (stored = row) => ({ ...lists, [kind]: rows.toSpliced(at, 1, ...(stored ? [stored] : [])) });
  const answer = place === 'shared' ? await sendShared(resource, changed()) : await sendPersonal(resource, found, row);
  let now: PlaceLists | undefined;
  if (answer.success) now = needsVaultAccess(answer) ? undefined : changed(row && { ...row, id: row.id ?? answer.id });
  else if (isUnanswered(answer)) {
    const read = await readPlace(resource, place).catch(() => undefined);
    now = read && isDone(read) ? read : undefined;
  }
  if (!now) throw new NotStored(place, answer);
  if (place === 'shared') toastSuccess('Vault data saved', { autoClose: 2000 }); // what was saved is told beside it
  return now;
}
