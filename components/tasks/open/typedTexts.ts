import { useCallback, useRef, useSyncExternalStore } from 'react';
import { isEqualObject } from '#core/lib/equality.ts';
import type { Task } from '#core/records/task.ts';
import { typedText } from '#core/session/typedText.ts';
import { partsAt, placeOf, unsentKinds } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import type { TaskData } from './taskData.ts';

/** What is typed of a task, with its name for the person. All else is chosen. */
export const TEXT_NAMES = unsentKinds.taskText.name satisfies Partial<Record<keyof TaskData, string>>;

export type TextField = keyof typeof TEXT_NAMES;
type TypedTexts = Partial<Pick<TaskData, TextField>>;

const FIELDS = Object.keys(TEXT_NAMES) as readonly TextField[];
export const isTextField = (field: string): field is TextField => field in TEXT_NAMES;

/** Where a text is kept, in `unsentTexts`: it outlives the view, the page and the program. */
export const placeOfText = (taskId: Task['id'], field: TextField) => placeOf('taskText', taskId, field);

/** Which text is kept at a place, if it is one of a task's. */
export function textAt(place: string): { readonly taskId: Task['id']; readonly field: TextField } | undefined {
  const [taskId, field] = partsAt('taskText', place) ?? [];
  return taskId && field && isTextField(field) ? { taskId, field } : undefined;
}

export const readText = (taskId: Task['id'], field: TextField) => typedText.read(placeOfText(taskId, field));

/** What the person has typed into a task, and the server doesn't have yet. */
export function typedIn(taskId: Task['id']): TypedTexts {
  const typed = FIELDS.map((field) => [field, readText(taskId, field)?.text] as const);
  return Object.fromEntries(typed.filter(([, text]) => text !== undefined));
}

/** The same without the description: a letter typed there draws again only who uses `useTypedDescription`. */
export function useTypedTexts(taskId: Task['id']): Omit<TypedTexts, 'detail'> {
  const last = useRef<Omit<TypedTexts, 'detail'>>({});
  const snapshot = useCallback(() => {
    const { detail: _, ...now } = typedIn(taskId);
    if (!isEqualObject(now, last.current)) last.current = now;
    return last.current;
  }, [taskId]);
  return useSyncExternalStore(unsentTexts.subscribe, snapshot);
}

export const useTypedDescription = (taskId: Task['id']) =>
  useSyncExternalStore(unsentTexts.subscribe, () => readText(taskId, 'detail')?.text);

/** To be called at every key press; `stored` is what the record says. */
export const typeText = (taskId: Task['id'], field: TextField, text: string, stored: string) =>
  typedText.type(placeOfText(taskId, field), text, stored);

/** Notes a text that is on its way: the server may have it even when no answer comes. */
export const noteSent = (taskId: Task['id'], field: TextField, sent: string | undefined) =>
  typedText.noteSent(placeOfText(taskId, field), sent);

/** The server has `text`, which went out as `sent`, and says `stored` now. What was typed since then stays. */
export const settleText = (taskId: Task['id'], field: TextField, text: string, stored: string, sent = text) =>
  typedText.settle(placeOfText(taskId, field), text, stored, sent);

/** The person gives up what they typed. */
export const forgetText = (taskId: Task['id'], field: TextField) => typedText.forget(placeOfText(taskId, field));

/** Whether somebody else has changed the text on which the person's own stands. */
export const isOverrun = (taskId: Task['id'], field: TextField, stored: string) =>
  typedText.isOverrun(placeOfText(taskId, field), stored);
