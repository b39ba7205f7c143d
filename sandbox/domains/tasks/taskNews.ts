/*
 * Turns what somebody did to a task into a short sentence, puts it in the task's chat and sends
 * notices to the readers it concerns. newsBetween compares a task before and after a change and
 * returns one entry for each difference it finds. notifyOfNews posts such an entry and hands it on
 * to giveNotice, which picks the readers. The text of an entry has no subject, because both of
 * them put the caller's name in front.
 */
import { TASK_PRIORITIES } from '#core/lib/priorities.ts';
import { resolveStatusRow } from '#core/lib/statuses.ts';
import type { NotificationKey } from '#core/records/settings.ts';
import type { Call } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import type { Records } from '../../records.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import { wantsNotice } from '../chat/notifications.ts';
import { postMessage } from '../chat/postMessage.ts';
import { workflowOf } from '../company/statuses.ts';
import { dueDay } from './dueDay.ts';
import { readersOf, taskLink } from './taskEvents.ts';
import type { TaskRow } from './taskRecords.ts';
import { isOn } from './tasks.ts';

export interface News {
  /** What somebody did. */
  readonly text: string;
  /**
   * News without a notice reach the chat alone. isFor is asked about every reader but the caller.
   */
  readonly notice?: { readonly item_type: string; readonly isFor: (reader: CompanyUserRow) => boolean };
}

/** Writes news of a task into its chat, which the activity list follows, and gives notice of them. */
export function notifyOfNews(news: News, task: TaskRow, call: Call): void {
  const message = `${call.me.name} ${news.text}`;
  postMessage({ chat_type: 'task', chat_id: task.id, room_type: 0 }, message, { type: 'task_updated' }, call);
  giveNotice(news, task, call);
}

/** Tells those whom the news are for, wherever they are. */
export function giveNotice({ text, notice }: News, task: TaskRow, { records, me, clock, notify }: Call): void {
  if (!notice) return;
  const message = `${me.name} ${text}`;
  for (const reader of readersOf(task, records)) {
    // Callers get no notice of what they did themselves, even when isFor would take them.
    if (reader.id === me.id || !notice.isFor(reader)) continue;
    notify(reader.user_id, {
      item_type: notice.item_type,
      task_id: task.id,
      company_user_id: me.id,
      title: task.title,
      message,
      createdAt: serverTime(clock.now()),
      link: taskLink(task.id),
      users_to_notify: [reader.user_id],
    });
  }
}

const STATUS_NOTICES: Readonly<Record<string, readonly [itemType: string, key: NotificationKey]>> = {
  completed: ['TASK_COMPLETED', 'taskCompleted'],
  'turned-in': ['TASK_TURNED_IN', 'taskTurnedIn'],
  closed: ['TASK_CLOSED', 'taskClosed'],
};

/** What has changed in a task. */
export function newsBetween(before: TaskRow, after: TaskRow, records: Records): News[] {
  const wants = (reader: CompanyUserRow, key: NotificationKey) => wantsNotice(reader, key, after.project_id, records);
  const wantsOnTask = (reader: CompanyUserRow, key: NotificationKey) =>
    isOn(after, reader.id, records) && wants(reader, key);
  const news: News[] = [];
  if (after.status !== before.status) {
    // A change to 'closed' gives TASK_CLOSED and the key taskClosed; a status outside the table
    // falls back to the general pair.
    const [item_type, key] = STATUS_NOTICES[after.status] ?? ['TASK_STATUS_CHANGED_ANY', 'taskStatusChanged'];
    // The status has to resolve in the workflow of the owning company, or taking the title from it
    // throws.
    const { title } = resolveStatusRow(after.status, workflowOf(records, after.owner_company_id))!;
    // People on the task follow the setting for this very status, while anyTaskStatusChanged also
    // reaches readers who are not on it. Whoever meets both conditions still gets one notice.
    news.push({
      text: `changed the status to ${title}`,
      notice: { item_type, isFor: (reader) => wantsOnTask(reader, key) || wants(reader, 'anyTaskStatusChanged') },
    });
  }
  if (after.priority !== before.priority) {
    const priority = TASK_PRIORITIES.find(({ value }) => value === after.priority);
    news.push({ text: priority ? `changed the priority to ${priority.label}` : 'removed the priority' });
  }
  if (after.estimate !== before.estimate) {
    // An estimate of 0 counts as none: going from 3 to 0 reads "removed the estimate".
    news.push({ text: after.estimate ? `changed the estimate to ${after.estimate} hours` : 'removed the estimate' });
  }
  // Compares the days that dueDay gives, so an edit that leaves the day the same is no news.
  const [had, has] = [dueDay(before), dueDay(after)];
  if (has !== had) {
    const item_type = !had ? 'DUE_DATE_ADDED' : has ? 'DUE_DATE_UPDATED' : 'DUE_DATE_REMOVED';
    news.push({
      // "The due date" would make the line a reminder.
      text: has ? `set its due date to ${has}` : 'removed its due date',
      notice: { item_type, isFor: (reader) => wantsOnTask(reader, 'dueDateChanged') },
    });
  }
  return news;
}
