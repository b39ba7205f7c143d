import { extractDate } from '#core/lib/titles.ts';
import type { Task } from '#core/records/task.ts';
import type { TaskChanges } from '#core/services/tasks.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { SharedMap } from '#core/store/SharedMap.ts';
import { changeTask } from '#core/tasks/changeTask.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { noteSent, removeTyped, type TypedField, type TypedFields, typedIn } from './typedFields.ts';

interface Save {
  readonly value: unknown;
  /** Resolves to whether it is saved; none once it was refused. */
  readonly saving?: Promise<boolean>;
}

/** The last save of each field, by task and field, until the server has it. */
const saves = new SharedMap<Save>();
registerPersonalState(saves.clear);
const keyOf = (taskId: Task['id'], field: TypedField) => `${taskId} ${field}`;

/**
 * Sends fields that were typed into a task, in one request; without `fields`, all of them. What is on its way already is
 * not sent again. Refused text stays where it was typed, and is told. Resolves to whether the server has it all.
 */
export async function saveTyped(store: AppStore, taskId: Task['id'], fields?: readonly TypedField[]): Promise<boolean> {
  const typed = typedIn(taskId);
  const wanted = (fields ?? (Object.keys(typed) as TypedField[])).filter((field) => field in typed);
  const running = wanted.flatMap((field) => {
    const last = saves.now().get(keyOf(taskId, field));
    return last?.saving && last.value === typed[field] ? [{ field, saving: last.saving }] : [];
  });
  const fresh = wanted.filter((field) => !running.some((one) => one.field === field));
  const all = running.map(({ saving }) => saving);
  if (fresh.length > 0) all.push(send(store, taskId, Object.fromEntries(fresh.map((field) => [field, typed[field]]))));
  return (await Promise.all(all)).every(Boolean);
}

function send(store: AppStore, id: Task['id'], typed: TypedFields): Promise<boolean> {
  const fields = Object.keys(typed) as TypedField[];
  const note = (made: (field: TypedField) => Save | undefined) =>
    saves.set(...fields.map((field) => [keyOf(id, field), made(field)] as const));
  for (const field of fields) noteSent(id, field, typed[field]);

  const saving = changeTask(store, { id, ...toChanges(store, typed) }).then((answer) => {
    const isLatest = (field: TypedField) => saves.now().get(keyOf(id, field))?.saving === saving;
    if (answer.success) {
      for (const field of fields) removeTyped(id, field, typed[field]);
      note((field) => (isLatest(field) ? undefined : saves.now().get(keyOf(id, field))));
      return true;
    }
    note((field) => (isLatest(field) ? { value: typed[field] } : saves.now().get(keyOf(id, field))));
    toastFailure(answer, 'Failed to update task info.');
    return false;
  });
  note((field) => ({ value: typed[field], saving }));
  return saving;
}

/** What goes to the server of what was typed: a date in the title becomes the due date. */
function toChanges(store: AppStore, typed: TypedFields): Omit<TaskChanges, 'id'> {
  if (typed.title === undefined) return typed;
  const { date, newTitle } = extractDate(typed.title, store.now().userData?.companyUser.timezone);
  return { ...typed, title: newTitle, ...(date && { due_date: date }) };
}
