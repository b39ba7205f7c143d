import type { Contents, ValueOf } from './createContents.ts';
import { addMissing, upsert, type Identified } from './lists.ts';
import type { AppState } from './state.ts';

type RowOf<Key extends string> = Key extends keyof AppState
  ? AppState[Key] extends readonly (infer Row extends Identified)[]
    ? Row
    : never
  : Identified & Readonly<Record<string, unknown>>;

type EntityOf<Key extends string> = Partial<RowOf<Key>> & Pick<RowOf<Key>, 'id'>;

/** Changes of the lists under a key. A key that holds nothing counts as an empty list. */
export function listActions({ setItemFn }: Contents) {
  function changeList<Key extends string>(
    key: Key,
    change: (rows: readonly RowOf<Key>[]) => readonly RowOf<Key>[],
  ): void {
    setItemFn(key, (rows) => change((rows ?? []) as readonly RowOf<Key>[]) as ValueOf<Key>);
  }

  function hasId(operation: string, key: string, entity: Partial<Identified> | null | undefined): boolean {
    if (entity?.id) return true;
    console.warn(`[Store] ${operation}("${key}") was given nothing with an id`);
    return false;
  }

  return {
    /** Lays the entity's fields over the row with its id, or appends it. */
    updateItem<Key extends string>(key: Key, entity: EntityOf<Key>): void {
      if (hasId('updateItem', key, entity)) changeList(key, (rows) => upsert(rows, entity));
    },

    /** Adds those entities whose id the list does not hold yet, at its end or its beginning. */
    addItems<Key extends string>(key: Key, entities: readonly RowOf<Key>[], append = true): void {
      changeList(key, (rows) => addMissing(rows, entities, append));
    },

    /** Appends the entity unless the list holds its id. */
    addItem<Key extends string>(key: Key, entity: RowOf<Key>): void {
      if (hasId('addItem', key, entity)) changeList(key, (rows) => addMissing(rows, [entity]));
    },
  };
}
