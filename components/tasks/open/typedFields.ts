import { useCallback, useRef, useSyncExternalStore } from 'react';
import type { Task } from '#core/records/task.ts';
import type { TaskForm } from '#core/records/taskForm.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import type { TaskData } from './taskData.ts';

/** What a task's form holds and the server takes. */
export type TypedField = keyof TaskForm & keyof TaskData;
export type TypedFields = Partial<Pick<TaskData, TypedField>>;

/** In the order in which they are named to the person. */
const FIELDS: readonly TypedField[] = [
  'title',
  'detail',
  'note',
  'project_id',
  'due_date',
  'estimate',
  'priority',
  'status',
  'tags',
  'external_task_url',
  'branch',
  'owner',
  'fixed_price',
  'worker_fixed_payout',
  'worker_payout_approved',
  'project_contract_id',
];

export const isTypedField = (field: string): field is TypedField => FIELDS.includes(field as TypedField);

/** Where a field's text is kept, in `unsentTexts`: it outlives the view, the page and the program. */
const placeOf = (taskId: Task['id'], field: TypedField) => `task ${taskId} ${field}`;

const readField = (taskId: Task['id'], field: TypedField) => unsentTexts.now().get(placeOf(taskId, field));

/** What the person has typed or chosen in a task's view, and the server doesn't have yet. */
export function typedIn(taskId: Task['id']): TypedFields {
  const entries = FIELDS.flatMap((field) => {
    const kept = readField(taskId, field);
    if (!kept) return [];
    const { value } = kept.data ?? {};
    return [[field, typeof value === 'string' ? JSON.parse(value) : kept.text]];
  });
  return Object.fromEntries(entries) as TypedFields;
}

export function useTypedFields(taskId: Task['id']): TypedFields {
  const last = useRef<{ readonly kept: readonly unknown[]; readonly typed: TypedFields }>(undefined);
  const read = useCallback(() => {
    const kept = [taskId, ...FIELDS.map((field) => readField(taskId, field))];
    if (!last.current?.kept.every((one, at) => one === kept[at])) last.current = { kept, typed: typedIn(taskId) };
    return last.current!.typed;
  }, [taskId]);
  return useSyncExternalStore(unsentTexts.subscribe, read);
}

/** What the field said when it was first touched. */
export const typedFrom = (taskId: Task['id'], field: TypedField) => readField(taskId, field)?.from;

/** Keeps what is typed, at every key press; `stored` is what the record says. */
export function keepTyped<Field extends TypedField>(
  taskId: Task['id'],
  field: Field,
  value: TaskData[Field],
  stored: TaskData[Field],
): void {
  const place = placeOf(taskId, field);
  if (typeof value !== 'string') return unsentTexts.keep(place, { text: '', data: { value: JSON.stringify(value) } });
  const { from = String(stored), sent } = unsentTexts.now().get(place) ?? {};
  // Once another text is on its way, the first one has to be sent, too.
  if (sent === undefined && (value === from || value === stored)) unsentTexts.remove(place);
  else unsentTexts.keep(place, { text: value, from });
}

/** Notes what is on its way, or that nothing is. */
export function noteSent(taskId: Task['id'], field: TypedField, sent: unknown): void {
  if (readField(taskId, field)) {
    unsentTexts.keep(placeOf(taskId, field), { sent: typeof sent === 'string' ? sent : undefined });
  }
}

/** Once the server has `value`: what was typed since then stays. Without it, the person has given it up. */
export function removeTyped(taskId: Task['id'], field: TypedField, value?: unknown): void {
  unsentTexts.remove(placeOf(taskId, field), typeof value === 'string' ? value : undefined);
}

/** The person has seen what a colleague made of the field, and goes on with their own. */
export function typeOver(taskId: Task['id'], field: TypedField, stored: string): void {
  if (readField(taskId, field)) unsentTexts.keep(placeOf(taskId, field), { from: stored });
}
