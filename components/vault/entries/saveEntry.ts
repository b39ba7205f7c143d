import type { StoredEntry } from '#core/records/vault.ts';
import type { VaultResource } from '#core/services/vault.ts';
import { changeStored, findVersions, hasId, type Recognize, unchanged } from './changeStored.ts';
import { type EntryKind, type EntryOf, newEntryId } from './entries.ts';
import { ChangedMeanwhile, type Place, type PlaceLists, readPlace } from './entryPlaces.ts';

/** What one form has tried to save so far. */
interface Tries {
  /** Of an entry that gets a new place among the shared ones, or that came without an id. */
  readonly id: number;
  readonly shared: Recognize[];
  readonly personal: Recognize[];
}
const tries = new WeakMap<EntryOf[EntryKind], Tries>();

function triesOf(kind: EntryKind, opened: EntryOf[EntryKind]): Tries {
  const known = tries.get(opened);
  if (known) return known;
  const seen = opened.stored ? [unchanged(kind, opened.stored)] : [];
  const begun = {
    id: typeof opened.id === 'number' ? opened.id : newEntryId(), // a new one keeps its own through a lock
    shared: opened.isPersonal ? [] : seen,
    personal: opened.isPersonal ? seen : [],
  };
  tries.set(opened, begun);
  return begun;
}

export interface EntryChange {
  readonly resource: VaultResource;
  readonly kind: EntryKind;
  /** As its form, or the question whether to delete it, began with it. */
  readonly opened: EntryOf[EntryKind];
  /** Told what the server has after each step. */
  readonly onStored: (place: Place, lists: PlaceLists) => void;
}

/**
 * Stores an entry as it was typed, sealed already. One that moves is never in neither place: the old one goes when the new
 * one is there. Throws `NotStored` or `ChangedMeanwhile`.
 */
export async function saveEntry(
  { resource, kind, opened, onStored }: EntryChange,
  place: Place,
  sealed: StoredEntry,
): Promise<void> {
  const from = opened.isPersonal ? 'personal' : 'shared';
  const other = place === 'personal' ? 'shared' : 'personal';
  const isMove = opened.stored !== undefined && from !== place;
  const form = triesOf(kind, opened);
  const isIn = async (where: Place) =>
    form[where].length > 0 && findVersions((await readPlace(resource, where))[kind], form[where]).length > 0;
  if (isMove && !(await isIn(from)) && !(await isIn(place))) throw new ChangedMeanwhile();

  const next = (rows: readonly StoredEntry[], found?: StoredEntry): StoredEntry => {
    const mustBeThere = opened.stored !== undefined && !isMove;
    if (!found && (mustBeThere || hasId(rows, form.id))) throw new ChangedMeanwhile();
    const { id: _id, ...moved } = (isMove && opened.stored) || {};
    const row = { ...moved, ...found, ...sealed };
    if (place === 'personal') return row;
    return { ...(kind === 'login' && { created_by: null, history: [] }), ...row, id: row.id ?? form.id };
  };
  onStored(place, await changeStored({ resource, place, kind, versions: form[place], next }));

  // An earlier try may have gone elsewhere, too.
  if (form[other].length > 0) await removeFrom(other, { resource, kind, opened, onStored });
  tries.delete(opened);
}

/** Deletes an entry. One that is gone already counts as deleted. Throws as `saveEntry` does. */
export const deleteEntry = (change: EntryChange): Promise<void> =>
  removeFrom(change.opened.isPersonal ? 'personal' : 'shared', change);

async function removeFrom(place: Place, { resource, kind, opened, onStored }: EntryChange): Promise<void> {
  const seen = opened.isPersonal === (place === 'personal') && opened.stored;
  const next = (rows: readonly StoredEntry[], found?: StoredEntry) => {
    const isGone = !seen || (!isMissing(seen.id) && !hasId(rows, seen.id));
    if (!found && !isGone) throw new ChangedMeanwhile();
    return undefined;
  };
  onStored(place, await changeStored({ resource, place, kind, versions: triesOf(kind, opened)[place], next }));
}

const isMissing = (id: unknown) => id === undefined || id === null;
