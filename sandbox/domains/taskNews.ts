import { TASK_PRIORITIES } from '#core/lib/priorities.ts';
import { resolveStatusRow } from '#core/lib/statuses.ts';
import type { NotificationKey } from '#core/records/settings.ts';
import type { Call } from '../call.ts';
import { NO_DATE, type TaskRow } from '../demo/tasks.ts';
import type { Records } from '../records.ts';
import { wantsNotice } from './notifications.ts';
import { postToTask } from './postToTask.ts';
import { notifyOf, readersOf } from './taskEvents.ts';

interface News {
  /** What somebody did. */
  readonly text: string;
  /** The notice that it raises: for those on the task who chose the first key, and for all who chose the second. */
  readonly notice?: readonly [itemType: string, onTask: NotificationKey, anywhere?: NotificationKey];
}

/** Tells of a task's change in its chat, in the activity list and to those who want a notice. */
export function tellTaskNews(before: TaskRow, after: TaskRow, call: Call): void {
  const { records, me } = call;
  for (const { text, notice } of newsBetween(before, after, records)) {
    const message = `${me.name} ${text}`;
    postToTask(after, 0, message, { type: 'task_updated' }, call);
    if (!notice) continue;
    const [itemType, onTask, anywhere] = notice;
    const people = readersOf(after, records).filter((member) => {
      const isOnIt = records.taskUsers.some((row) => row.task_id === after.id && row.company_user_id === member.id);
      return [isOnIt && onTask, anywhere].some((key) => key && wantsNotice(member, key, after.project_id, records));
    });
    notifyOf(itemType, message, after, people, call);
  }
}

const STATUS_NOTICES: Readonly<Record<string, readonly [itemType: string, key: NotificationKey]>> = {
  completed: ['TASK_COMPLETED', 'taskCompleted'],
  'turned-in': ['TASK_TURNED_IN', 'taskTurnedIn'],
  closed: ['TASK_CLOSED', 'taskClosed'],
};

function newsBetween(before: TaskRow, after: TaskRow, { companies }: Records): News[] {
  const news: News[] = [];
  if (after.status !== before.status) {
    const { statuses } = companies.find(({ id }) => id === after.owner_company_id)!;
    const [itemType, key] = STATUS_NOTICES[after.status] ?? ['TASK_STATUS_CHANGED_ANY', 'taskStatusChanged'];
    news.push({
      text: `changed the status to ${resolveStatusRow(after.status, statuses)!.title}`,
      notice: [itemType, key, 'anyTaskStatusChanged'],
    });
  }
  if (after.priority !== before.priority) {
    const priority = TASK_PRIORITIES.find(({ value }) => value === after.priority);
    news.push({ text: priority ? `changed the priority to ${priority.label}` : 'removed the priority' });
  }
  if (after.estimate !== before.estimate) {
    news.push({ text: after.estimate ? `changed the estimate to ${after.estimate} hours` : 'removed the estimate' });
  }
  if (after.due_date !== before.due_date) {
    const [had, has] = [before, after].map(({ due_date }) => due_date !== null && due_date !== NO_DATE);
    const itemType = !had ? 'DUE_DATE_ADDED' : has ? 'DUE_DATE_UPDATED' : 'DUE_DATE_REMOVED';
    const text = has ? `set the due date to ${after.due_date!.slice(0, 10)}` : 'removed the due date';
    news.push({ text, notice: [itemType, 'dueDateChanged'] });
  }
  return news;
}
