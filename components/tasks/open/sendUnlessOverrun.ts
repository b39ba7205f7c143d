import type { Task } from '#core/records/task.ts';
import type { TaskChanges } from '#core/services/tasks.ts';
import { typedText } from '#core/session/typedText.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { changeTask } from '#core/tasks/changeTask.ts';
import { patchTask } from '#core/tasks/patchTask.ts';
import { toTaskData } from './taskData.ts';
import { isOverrun, noteSent, placeOfText, TEXT_NAMES, type TextField } from './typedTexts.ts';

/** What several people write in words. */
const GUARDED = ['title', 'note', 'detail'] as const satisfies readonly TextField[];
export type GuardedField = (typeof GUARDED)[number];
export const isGuarded = (field: TextField): field is GuardedField => GUARDED.some((one) => one === field);

/** Whether somebody else has written in a text since it was opened, as far as `known` says. The person decides then. */
export const isInConflict = (known: Task, field: TextField): boolean =>
  isGuarded(field) && isOverrun(known.id, field, toTaskData(known)[field]);

/**
 * Sends a text, unless somebody else has written there since it was opened: the newest text gets into the record, and the
 * open task shows both. `others` are changes that go along, made of the newest record.
 */
export async function sendUnlessOverrun(
  store: AppStore,
  id: Task['id'],
  field: GuardedField,
  changes: Omit<TaskChanges, 'id'>,
  sent: string,
  others: (newest: Partial<Task>) => Partial<TaskChanges> | undefined = () => ({}),
): ReturnType<typeof changeTask> {
  let isTheirs = false;
  const answer = await changeTask(store, { ...changes, id }, {}, (newest) => {
    const theirs = newest[field] ?? '';
    isTheirs = isOverrun(id, field, theirs);
    patchTask(store, id, { [field]: theirs });
    if (isTheirs) return undefined;
    typedText.typeOver(placeOfText(id, field), theirs);
    noteSent(id, field, sent);
    return others(newest);
  });
  if (answer.success || !isTheirs) return answer;
  return { ...answer, message: `Someone else edited this ${TEXT_NAMES[field]}, too.` };
}
