import { arrayMove } from '@dnd-kit/sortable';
import { toStatusValue } from '#components/tasks/status/newStatus.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { mergeChanges } from '#core/lib/mergeChanges.ts';
import { withoutStandIns } from '#core/records/record.ts';
import type { StatusRow } from '#core/records/task.ts';

type Rows = readonly StatusRow[];
type Value = StatusRow['value'];

/** What can be changed of a status in its place. */
export type StatusChanges = Partial<Pick<StatusRow, 'title' | 'color' | 'visible' | 'bucket'>>;

/** A workflow that somebody is changing. */
export interface EditedStatuses {
  /** What the server has, as far as it is known here. */
  readonly base: Rows;
  /** In their new order. Those that are removed keep their place until the server has that. */
  readonly rows: Rows;
  readonly removed: readonly Value[];
  /** What stands in the fields of those that are being edited, and isn't confirmed. */
  readonly typed: ReadonlyMap<Value, StatusChanges>;
}

export const beginEdit = (base: Rows): EditedStatuses => ({ base, rows: base, removed: [], typed: new Map() });

/** The workflow as it shall be. */
export const remaining = ({ rows, removed }: EditedStatuses): Rows =>
  rows.filter(({ value }) => !removed.includes(value));

/** Whether anything would be lost with it. */
export function isChanged(edited: EditedStatuses): boolean {
  const asTyped = remaining(edited).map((row) => ({ ...row, ...edited.typed.get(row.value) }));
  return !isEqualObject(asTyped, edited.base);
}

/** Each row's `order` is its place. */
export const toSend = (edited: EditedStatuses): Rows =>
  remaining(edited).map((row, order) => ({ ...withoutStandIns(row), order }));

/** Lays the changes made here over what the server has by now: somebody else may have saved the workflow meanwhile. */
export function takeOver(edited: EditedStatuses, theirs: Rows): EditedStatuses {
  const withKeys = (rows: Rows) => ({ rows: rows.map((row) => ({ ...row, key: row.value })) });
  const { merged } = mergeChanges(withKeys(edited.base), withKeys(edited.rows), withKeys(theirs));
  // Each with the marks of what stands in for fields that the server didn't send: these don't go back to it.
  const marked = (row: StatusRow) => ({ ...theirs.find(({ value }) => value === row.value), ...row });
  return { ...edited, base: theirs, rows: merged.rows.map(({ key: _key, ...row }) => marked(row)) };
}

/** Puts a status in the place of another. */
export function moveStatus(edited: EditedStatuses, value: Value, to: Value): EditedStatuses {
  const placeOf = (wanted: Value) => edited.rows.findIndex((row) => row.value === wanted);
  return { ...edited, rows: arrayMove([...edited.rows], placeOf(value), placeOf(to)) };
}

/** Begins to edit a status, or goes on. Without changes, what stands in its fields is given up. */
export function typeStatus(edited: EditedStatuses, value: Value, changes: StatusChanges | undefined): EditedStatuses {
  const typed = new Map(edited.typed);
  if (changes) typed.set(value, { ...typed.get(value), ...changes });
  else typed.delete(value);
  return { ...edited, typed };
}

/** Tasks keep their status when its title changes. One that had no value takes it from the title. */
export function confirmStatus(edited: EditedStatuses, value: Value): EditedStatuses {
  const confirmed = (row: StatusRow): StatusRow => {
    const next = { ...row, ...edited.typed.get(value) };
    return { ...next, value: value || toStatusValue(next.title) };
  };
  const rows = edited.rows.map((row) => (row.value === value ? confirmed(row) : row));
  return typeStatus({ ...edited, rows }, value, undefined);
}

export const removeStatus = (edited: EditedStatuses, value: Value): EditedStatuses => ({
  ...edited,
  removed: [...edited.removed, value],
});

export const putBack = (edited: EditedStatuses, value: Value): EditedStatuses => ({
  ...edited,
  removed: edited.removed.filter((other) => other !== value),
});

/** At the end, in place of a removed one of the same value. */
export const addStatus = (edited: EditedStatuses, status: StatusRow): EditedStatuses => ({
  ...putBack(edited, status.value),
  rows: [...edited.rows.filter(({ value }) => value !== status.value), status],
});
