import type { Task } from '#core/records/task.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { SharedMap } from '#core/store/SharedMap.ts';
import type { TextField } from './typedTexts.ts';

/** What of a task is saved by itself. */
export type Part = TextField | 'files';

interface Save {
  /** The text or files that were sent. What was changed since then is neither on its way nor has it failed. */
  readonly value: unknown;
  /** Resolves to whether it is saved; none once it has failed. */
  readonly saving?: Promise<boolean>;
}

/** The last save of each part of a task, until the server has it. */
const saves = new SharedMap<Save>();
registerPersonalState(saves.clear);
export const taskSaves = { subscribe: saves.subscribe };

const keyOf = (taskId: Task['id'], part: Part) => `${taskId} ${part}`;

/** Saves a part of a task, one state of it after the other. What is on its way already is not sent again. */
export function saveOnce(
  taskId: Task['id'],
  part: Part,
  value: unknown,
  send: () => Promise<boolean>,
): Promise<boolean> {
  const key = keyOf(taskId, part);
  const last = saves.now().get(key);
  if (last?.saving && last.value === value) return last.saving;
  const saving: Promise<boolean> = Promise.resolve(last?.saving)
    .then(send)
    .then((isSaved) => {
      const isLatest = saves.now().get(key)?.saving === saving;
      if (isLatest) saves.set([key, isSaved ? undefined : { value }]);
      return isSaved;
    });
  saves.set([key, { value, saving }]);
  return saving;
}

/** Whether the last try to save just this has failed. */
export function hasFailed(taskId: Task['id'], part: Part, value: unknown): boolean {
  const last = saves.now().get(keyOf(taskId, part));
  return last !== undefined && !last.saving && last.value === value;
}

/** Whether anything that was typed into the task, or a file, is on its way. */
export function isSaving(taskId: Task['id']): boolean {
  return [...saves.now()].some(([key, { saving }]) => saving && key.startsWith(`${taskId} `));
}
