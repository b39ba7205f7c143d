import { sameId } from '#core/lib/sameId.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { Task, TaskUser } from '#core/records/task.ts';
import { isOwner } from '#core/session/role.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { addMissing } from '#core/store/lists.ts';
import { markTask, putOffTask } from '#core/tasks/ownMarks.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastUndoable, toastWarning } from '#ui/toasts/toasts.ts';
import { peopleOn } from './taskPeople.ts';
import { taskPicks } from './taskPicks.ts';

const MARKS = ['next_work_day', 'later_at', 'parked_at', 'today_dismissed_on'] as const;

const rowOf = (store: AppStore, taskId: Task['id'], personId: number) =>
  peopleOn(taskId, store.now().taskUsers).find((row) => sameId(row.company_user_id, personId));

/**
 * Takes somebody off a task, and offers to put them back with what they had planned. Resolves when the offer is over.
 */
export function takeOffTask(store: AppStore, taskId: Task['id'], personId: number): Promise<void> {
  const { tasks, company_users } = store.now();
  const former = rowOf(store, taskId, personId);
  const name = company_users.find(({ id }) => sameId(id, personId))?.name ?? former?.user.name ?? 'This person';
  const listed = tasks.find(({ id }) => sameId(id, taskId));

  const putBack = async () => {
    taskPicks.pick(store, taskId, personId, true);
    await taskPicks.saveNow(store, taskId);
    const row = rowOf(store, taskId, personId);
    if (!row) return; // it was refused, which has been told
    if (listed) listAgain(store, listed);
    if (former && row.id !== former.id) await planAgain(store, former, row, name);
  };

  taskPicks.pick(store, taskId, personId, false);
  return new Promise((end) => toastUndoable(`${name} removed from the task`, putBack, { onClose: end }));
}

/** Whoever took themselves off a task has lost it from the list in view. */
function listAgain(store: AppStore, task: Task): void {
  const { selectedProject } = store.now();
  const isItsList = !selectedProject || sameId(selectedProject.id, task.project_id);
  if (isItsList) store.setItemFn('tasks', (tasks) => addMissing(tasks, [task]));
}

/** The server forgets somebody's plan for a task when they leave it. */
async function planAgain(store: AppStore, former: TaskUser, row: TaskUser, name: string): Promise<void> {
  const { userData } = store.now();
  const isMe = sameId(row.company_user_id, userData?.companyUser.id);
  const marks = MARKS.filter((mark) => former[mark] && !row[mark]);
  if (marks.length === 0 && !former.snooze_until) return;
  if (!isMe && !isOwner(userData)) {
    toastWarning(`${name} is on the task again, but not what they had planned with it.`);
    return;
  }
  const answers: ServiceResult<object>[] = [];
  if (isMe && former.snooze_until) answers.push(await putOffTask(store, row.task_id, former.snooze_until));
  for (const mark of marks) answers.push(await markTask(store, row, mark, former[mark]));
  const refusal = answers.find(({ success }) => !success);
  if (refusal) toastFailure(refusal, `What ${name} had planned with the task couldn't be brought back.`);
}
