import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { Task } from '#core/records/task.ts';
import { saveTaskProgress } from '#core/services/taskPeople.ts';
import { getTaskQuick } from '#core/services/tasks.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { assignedAmong, withPeopleOn, withPicks, type Picks } from './taskPeople.ts';

/**
 * Puts people on a task and takes them off it. The server wants to know all who are to be on it, so it is asked first who
 * is there now: nobody whom a colleague has added meanwhile drops off.
 */
export function assignPeople(store: AppStore, taskId: Task['id'], wanted: Picks) {
  const change = async (picks: Picks): ReturnType<typeof saveTaskProgress> => {
    const current = await getTaskQuick(taskId);
    if (!current.success || !current.task_users) {
      return { ...current, success: false, message: lostBy(current) } as const;
    }
    const assigned_users = withPicks(assignedAmong(current.task_users), picks);
    const answer = await saveTaskProgress({ task_id: taskId, assigned_users });
    if (answer.success) {
      store.setItemFn('taskUsers', (rows) => withPeopleOn(taskId, answer.users, rows));
    }
    if (answer.success || answer.signedOut || picks.size < 2 || isUnanswered(answer)) return answer;
    const alone: Awaited<ReturnType<typeof change>>[] = []; // the server refuses all for one of them
    for (const pick of picks) alone.push(await change(new Map([pick])));
    return alone.find(({ success }) => !success) ?? alone.at(-1)!;
  };

  return inOwnTurn(`people of ${taskId}`, () => change(wanted)); // two at once would undo each other
}

const REASONS: Readonly<Record<string, string>> = {
  401: 'you do not have access to this task',
  403: 'you do not have access to this task',
  404: 'the task could not be found',
};

/** Why nobody was put on the task or taken off it, when it could not be read who is there. */
function lostBy(answer: ServiceResult<object>): string {
  const reason = answer.success
    ? 'the task came back without its people'
    : (REASONS[String(answer.status)] ?? 'the task failed to load');
  return `Couldn't load who is on this task, so that change was not saved: ${reason}`;
}
