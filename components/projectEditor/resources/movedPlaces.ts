import { arrayMove } from '@dnd-kit/sortable';
import type { EditedResource } from '../openProject.ts';
import { isStored, type StoredEntry } from './storedEntry.ts';

/** An entry with what is said of it from now on. */
export interface EntryChange {
  readonly entry: StoredEntry;
  readonly said: Partial<Pick<StoredEntry, 'sort_order' | 'is_featured'>>;
}

/**
 * The places that change when an entry is moved within the list. Those at the far end come first, and the entry itself last:
 * if the rest is not saved, the others still stand in their order.
 */
export function movedPlaces(entries: readonly EditedResource[], from: number, to: number): EntryChange[] {
  const changes = arrayMove([...entries], from, to)
    .filter(isStored)
    .map((entry, place) => ({ entry, said: { sort_order: place } }))
    .filter(({ entry, said }) => entry.sort_order !== said.sort_order);
  return to < from ? changes.toReversed() : changes;
}
