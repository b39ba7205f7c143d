import { sameId } from '#core/lib/sameId.ts';
import { getTaskQuick } from '#core/services/tasks.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { patchTask } from '#core/tasks/patchTask.ts';
import { textAt } from './typedTexts.ts';

/**
 * Brings a listed task up to date whose text another window of the person has saved. Who saves it by coming here has the
 * event passed over, as all that they do in the window in use; what they type here next would seem to go against a colleague's.
 */
export async function takeSentText(store: AppStore, place: string): Promise<void> {
  const { taskId, field } = textAt(place) ?? {};
  if (!taskId || !field || !store.now().tasks.some(({ id }) => sameId(id, taskId))) return;
  const answer = await getTaskQuick(taskId);
  if (answer.success) patchTask(store, taskId, { [field]: answer.task[field] });
}
