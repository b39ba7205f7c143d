import { useCallback, useRef, useSyncExternalStore } from 'react';
import { isEqualObject } from '#core/lib/equality.ts';
import type { Task } from '#core/records/task.ts';
import { holdText } from '#core/session/textLocks.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { isSameDescription } from '#core/tasks/sameDescription.ts';
import type { TaskData } from './taskData.ts';

/** What is typed of a task, with its name for the person. All else is chosen. */
export const TEXT_NAMES = {
  detail: 'description',
  title: 'title',
  note: 'note',
  estimate: 'estimate',
  fixed_price: 'fixed price',
  worker_fixed_payout: 'worker payout',
  external_task_url: 'external URL',
  branch: 'git branch',
} as const satisfies Partial<Record<keyof TaskData, string>>;

export type TextField = keyof typeof TEXT_NAMES;
type TypedTexts = Partial<Pick<TaskData, TextField>>;

const FIELDS = Object.keys(TEXT_NAMES) as readonly TextField[];
export const isTextField = (field: string): field is TextField => field in TEXT_NAMES;

/** Where a text is kept, in `unsentTexts`: it outlives the view, the page and the program. */
const placeOf = (taskId: Task['id'], field: TextField) => `task ${taskId} ${field}`;
const PLACE = /^task (.+) (\w+)$/;

/** Which text is kept at a place, if it is one of a task's. */
export function textAt(place: string): { readonly taskId: Task['id']; readonly field: TextField } | undefined {
  const [, taskId, field] = PLACE.exec(place) ?? [];
  return taskId && field && isTextField(field) ? { taskId, field } : undefined;
}

export const readText = (taskId: Task['id'], field: TextField) => unsentTexts.now().get(placeOf(taskId, field));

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
export function typeText(taskId: Task['id'], field: TextField, text: string, stored: string): void {
  const place = placeOf(taskId, field);
  const { from = stored, sent } = readText(taskId, field) ?? {};
  // While another text is on its way, the first one has to follow it.
  if (sent === undefined && (text === from || text === stored)) return unsentTexts.remove(place);
  unsentTexts.keep(place, { text, from });
  holdText(place);
}

/** Notes a text that is on its way: the server may have it even when no answer comes. */
export function noteSent(taskId: Task['id'], field: TextField, sent: string | undefined): void {
  if (readText(taskId, field)) unsentTexts.keep(placeOf(taskId, field), { sent });
}

/** The server has `text`, and says `stored` now. What was typed since then stays. */
export function settleText(taskId: Task['id'], field: TextField, text: string, stored: string): void {
  const place = placeOf(taskId, field);
  unsentTexts.remove(place, text);
  const rest = readText(taskId, field);
  if (!rest) return;
  if (rest.text === stored) unsentTexts.remove(place);
  else unsentTexts.keep(place, { from: stored, ...(rest.sent === text && { sent: undefined }) });
}

/** The person gives up what they typed. */
export function forgetText(taskId: Task['id'], field: TextField): void {
  unsentTexts.remove(placeOf(taskId, field));
}

/** Whether somebody else has changed the description on which the person's own stands. */
export function isOverrun(taskId: Task['id'], stored: string): boolean {
  const typed = readText(taskId, 'detail');
  if (!typed) return false;
  return ![typed.from, typed.sent, typed.text].some((own) => own !== undefined && isSameDescription(own, stored));
}

/** The person has seen the description of somebody else, and goes on with their own. */
export function typeOver(taskId: Task['id'], stored: string): void {
  if (readText(taskId, 'detail')) unsentTexts.keep(placeOf(taskId, 'detail'), { from: stored });
}
