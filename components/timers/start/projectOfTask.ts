import { within } from '#core/lib/within.ts';
import type { Task } from '#core/records/task.ts';
import { getTaskQuick } from '#core/services/tasks.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { findKnownTask } from '#core/tasks/findKnownTask.ts';

/** Milliseconds. A timer doesn't wait longer for its start. */
const WORTH_WAITING = 1000;

/** The project that a task is in by now, which its timers of before may not be. Undefined where nobody can tell soon. */
export async function projectOfTask(store: AppStore, id: Task['id']): Promise<Task['project_id'] | undefined> {
  const known = findKnownTask(store, id);
  if (known) return known.project_id;
  const answer = await within(WORTH_WAITING, getTaskQuick(id));
  return answer?.success ? answer.task.project_id : undefined;
}
