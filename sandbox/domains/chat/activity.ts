/*
 * Lists task changes as notifications, a page at a time, for everybody or for one author. Both
 * routes go through activityPage, which gathers the messages of the visible tasks, keeps the
 * updates, sorts and cuts them, and hands each row to activityRecord with its task's title and
 * unread state.
 */
import { type Notification, SUPPORT_ROOM } from '#core/records/chat.ts';
import type { Call, Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { pageOf } from '../../rows.ts';
import { taskMessages } from '../tasks/taskRooms.ts';
import { visibleTasks } from '../tasks/tasks.ts';
import type { MessageRow } from './chatRecords.ts';
import { unreadActivity } from './unread.ts';

const PAGE_SIZE = 20;

export const activity: Routes = {
  'GET new-chats/filter': { for: 'signed-in', answer: (call) => activityPage(call) },
  'GET new-chats/filter/<companyUserId>': {
    for: 'signed-in',
    // Path values are text, while authors are compared as numbers with ===, hence the conversion.
    answer: (call) => activityPage(call, Number(call.path.companyUserId)),
  },
};

/** What people changed in the tasks that somebody sees, newest first: one person's changes, or everybody's. */
function activityPage(call: Call, author?: number) {
  const { records, me, sent } = call;
  const unread = unreadActivity(records, me);
  const changes = visibleTasks(call)
    .flatMap((task) => taskMessages(task, call).map((message) => ({ message, title: task.title })))
    .filter(({ message }) => message.type === 'task_updated' && (!author || message.company_user_id === author))
    .sort((a, b) => b.message.timestamp - a.message.timestamp);
  const { rows, current_page, last_page } = pageOf(changes, sent.page, PAGE_SIZE);
  // `includes` compares by identity, so unreadActivity and taskMessages must hand out the same row
  // objects. The unread flag for the whole answer ignores page and author: it can be true while no
  // listed row is unread.
  return {
    notifications: rows.map(({ message, title }) => activityRecord(message, title, unread.includes(message))),
    unread_notification_exist: unread.length > 0,
    has_more: current_page < last_page,
  };
}

function activityRecord(row: MessageRow, task_title: string, unread: boolean): Notification {
  // A change has one moment, so both created_at and updated_at take it.
  const time = serverTime(new Date(row.timestamp));
  return {
    id: row.id,
    task_id: row.chat_id,
    company_user_id: row.company_user_id!,
    created_at: time,
    updated_at: time,
    is_support: row.room_type === SUPPORT_ROOM ? 1 : 0,
    message: row.message,
    type: 'task_updated',
    task_title,
    unread,
    timestamp: row.timestamp,
  };
}
