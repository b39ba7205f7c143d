import { useMemo, useSyncExternalStore } from 'react';
import type { Edits } from './edits.ts';

/** A record as it is to be shown: with the person's own edits that are still being saved. Only these draw it again. */
export function useEdited<Value extends object, Shown extends Value | undefined>(
  edits: Edits<Value>,
  id: string | number,
  value: Shown,
): Shown {
  const pending = useSyncExternalStore(edits.subscribe, () => edits.of(id));
  // oxlint-disable-next-line react/exhaustive-deps -- they are what has changed
  return useMemo(() => value && (edits.apply(id, value) as Shown), [edits, id, value, pending]);
}

/** The same for a list that is sorted into groups by what its records are. Rows themselves use `useEdited`. */
export function useEditedList<Value extends object, Shown extends Value>(
  edits: Edits<Value>,
  values: readonly Shown[],
  idOf: (value: Shown) => string | number,
): readonly Shown[] {
  const version = useSyncExternalStore(edits.subscribe, edits.version);
  return useMemo(() => {
    const isEdited = (value: Shown) => version > 0 && edits.of(idOf(value)) !== undefined;
    return values.some(isEdited) ? values.map((value) => edits.apply(idOf(value), value)) : values;
  }, [edits, values, idOf, version]);
}
