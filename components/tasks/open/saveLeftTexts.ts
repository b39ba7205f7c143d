import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import { getTaskQuick } from '#core/services/tasks.ts';
import { sendLeftText } from '#core/session/textLocks.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { newSubtasks } from '../subtasks/newSubtasks.ts';
import { saveTask } from './saveTask.ts';
import { isInConflict } from './sendUnlessOverrun.ts';
import { toTaskData } from './taskData.ts';
import { hasFailed, isSaving } from './taskSaves.ts';
import {
  forgetText,
  isOverrun,
  readText,
  settleText,
  TEXT_NAMES,
  textAt,
  type TextField,
  typedIn,
} from './typedTexts.ts';

/** The words stand nowhere else any more. */
const STAYS = { autoClose: false } as const;

/**
 * Saves what was typed into tasks and is not being typed any more. `isLeaving`: the person signs out, and is asked about
 * what is left then. A description waits for their own word, unless they have given it already: while a save runs, what
 * was typed since follows it.
 */
export async function saveLeftTexts(store: AppStore, isLeaving: boolean): Promise<void> {
  const saves = [...unsentTexts.now().keys()].map(async (place) => {
    const { taskId, field } = textAt(place) ?? {};
    if (!taskId || !field) return;
    const isDecided = isLeaving && (field !== 'detail' || isSaving(taskId));
    const isRetry = hasFailed(taskId, field, typedIn(taskId)[field]) && !isKnownConflict(store, taskId, field);
    const isOpen = store.now().openTasks.some(({ id }) => sameId(id, taskId));
    if (isDecided || (isRetry && (isOpen || isLeaving))) {
      await saveTask(store, taskId, [field], isLeaving);
    } else if (isRetry) {
      await saveLeft(store, taskId, field); // the task may be gone, and would open at each try
    } else if (field !== 'detail') await sendLeftText(place, () => saveLeft(store, taskId, field));
  });
  await Promise.all([...saves, newSubtasks.sendLeft(store)]);
}

/** The person has been told, and decides. */
function isKnownConflict(store: AppStore, taskId: Task['id'], field: TextField): boolean {
  const { openTasks, tasks } = store.now();
  const known = [...openTasks, ...tasks].find(({ id }) => sameId(id, taskId));
  return known !== undefined && isInConflict(known, field);
}

/** Over what others have made of it since, nothing is saved unseen: it stands in its field when the task is opened. */
async function saveLeft(store: AppStore, taskId: Task['id'], field: TextField): Promise<void> {
  const typed = readText(taskId, field);
  if (!typed) return;
  const answer = await getTaskQuick(taskId);
  if (!answer.success) {
    if (answer.status !== 404 || field === 'detail') return; // too long for a message, it was shown when it failed
    forgetText(taskId, field);
    const words = typed.text.trim();
    if (words)
      toastError(`The ${TEXT_NAMES[field]} wasn't saved, since its task is gone. You wrote: “${words}”`, STAYS);
    return;
  }
  const stored = toTaskData(answer.task)[field];
  if (stored === typed.text) settleText(taskId, field, typed.text, stored);
  else if (!isOverrun(taskId, field, stored)) await saveTask(store, taskId, [field]);
}
